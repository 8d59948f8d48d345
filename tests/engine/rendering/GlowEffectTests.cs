/*
 * Checks that two image effects can run in one frame without disturbing each other. The scene is
 * rendered first with only the glow and then with the lookup effect enabled as well, and pixels
 * beside the glowing box are compared. Both effects and their renderers are small private classes,
 * linked by the PostEffect attribute.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class GlowEffectTests
{
    [Fact]
    public void Colour_lookup_effect_does_not_change_the_glow_effect()
    {
        using var game = new SteppedGame(new SdlWindow("Glow", new Vector2Int(320, 180)));
        var lookup = game.Build(static () =>
        {
            Stage.Camera(new Vector3(0f, 0f, -10f)).Object.Add<PostLayer>().CutEdges = false;
            Stage.Box(Vector3.Zero, new Vector3(2f, 2f, 1f), Color.White).Material!.SetFloat("_GlowAmt", 3f);
            var profile = DataAsset.Create<PostProfile>();
            profile.Add<Glow>().enabled.Override(true);
            new SceneObject("Volume").Add<PostVolume>().Profile = profile;
            // Added without being enabled, so the first picture shows the glow alone; the returned
            // settings let the test switch it on later.
            return profile.Add<Lookup>();
        });
        game.StepFrames(2);
        var alone = Picture.OfScreen();
        // This pixel is to the right of the box's edge, so only the glow can brighten it.
        alone.Should(alone[190, 90].r > 20, "Nothing glows", "glow");
        lookup.enabled.Override(true);
        game.StepFrames(1);
        var together = Picture.OfScreen();
        // The samples run from close to the box to the edge of the picture, so a change in the
        // glow's width is noticed as well as one in its strength.
        foreach (var x in (int[])[185, 190, 200, 230, 300])
            together.Should(System.Math.Abs(together[x, 90].r - alone[x, 90].r) < 4, $"The glow at {x} is another", "glow-looked-up");
    }

    [PostEffect(typeof(GlowRenderer), PostPlace.Glow)]
    private sealed class Glow : PostEffect;

    private sealed class GlowRenderer : PostRenderer<Glow>
    {
        protected internal override void Render(PostContext context) =>
            GlowPyramid.Draw(context, context.Sheet("Hidden/VimbrelPostGlow"), 1.6f, 8f, 8f, 0f, Color.White, false);
    }

    [PostEffect(typeof(LookupRenderer), PostPlace.Lookup)]
    private sealed class Lookup : PostEffect;

    private sealed class LookupRenderer : PostRenderer<Lookup>
    {
        protected internal override void Render(PostContext context)
        {
            // Borrows a quarter-size texture, 80 by 45 here, and overwrites it before the final
            // draw. If the glow's result were kept in a texture already given back, this could
            // destroy it.
            var borrowed = context.GetTemporary(context.Width / 4, context.Height / 4);
            context.Draw(context.Source, borrowed, context.Sheet("Hidden/Copy"));
            context.ReleaseTemporary(borrowed);
            context.Draw(context.Sheet("Hidden/VimbrelPostLUT"));
        }
    }
}
