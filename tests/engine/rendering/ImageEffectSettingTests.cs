/*
 * Checks how settings from several volumes are merged before an image effect is rendered. Two
 * volumes of different priority hold the same effect, and its renderer writes the sum of both
 * settings it receives into a shared list. Next runs one frame and returns that list, so a result
 * shows both the values and how often the renderer ran.
 */
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class ImageEffectSettingTests
{
    /// <summary>
    /// Static because the engine creates the renderer from its type, so the test has no instance to
    /// pass a list to.
    /// </summary>
    private static readonly List<float> Seen = [];

    [Fact]
    public void Image_effect_uses_the_settings_with_the_highest_priority()
    {
        using var game = new SteppedGame();
        var (low, high) = game.Build(() =>
        {
            Stage.Camera(Vector3.Zero).Object.Add<PostLayer>().VolumeLayers = 1 << 3;
            return (Volume(1f), Volume(2f));
        });
        low.enabled.Override(true);
        low.amount.Override(1f);
        low.other.Override(10f);
        high.amount.Override(2f);
        // The amount 2 comes from the higher priority and 10 from the lower volume, since the
        // higher one does not override that setting.
        Assert.Equal([12f], Next());

        high.active = false;
        Assert.Equal([11f], Next());

        // A setting that no volume overrides has the default value of its type.
        low.other.overridden = false;
        Assert.Equal([6f], Next());

        high.active = true;
        Renderer.Forces = true;
        Next();
        Renderer.Forces = false;
        // The override made while rendering reaches the higher volume's own parameter and stays
        // there, which gives 100 + 5 instead of 2 + 5.
        Assert.Equal([105f], Next());
        Assert.Equal(100f, high.amount.value);

        low.enabled.value = false;
        Assert.Empty(Next());

        Amount Volume(float priority)
        {
            var volume = new SceneObject("Volume") { Layer = 3 }.Add<PostVolume>();
            volume.Priority = priority;
            volume.Profile = DataAsset.Create<PostProfile>();
            return volume.Profile.Add<Amount>();
        }

        List<float> Next()
        {
            // The same list is reused, so a result is valid only until the next call.
            Seen.Clear();
            game.StepFrames(1);
            return Seen;
        }
    }

    [PostEffect(typeof(Renderer), PostPlace.Vignette)]
    private sealed class Amount : PostEffect
    {
        public PostParameter<float> amount = new(0f);
        public PostParameter<float> other = new(5f);
    }

    private sealed class Renderer : PostRenderer<Amount>
    {
        public static bool Forces { get; set; }

        protected internal override void Render(PostContext context)
        {
            if (Forces) Settings.amount.Override(100f);
            Seen.Add(Settings.amount + Settings.other);
        }
    }
}
