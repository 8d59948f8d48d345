using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class CanvasRenderingTests
{
    private static readonly Color Sky = new(0.9f, 0.8f, 0.6f);

    [Fact]
    public void Canvas_can_be_placed_in_the_level_or_over_the_whole_screen()
    {
        using var game = new SteppedGame(new SdlWindow("Canvases", new Vector2Int(320, 180)));
        var hud = game.Build(() =>
        {
            var camera = new SceneObject("Camera").Add<Camera>();
            camera.Orthographic = true;
            camera.ClearColor = Sky;
            camera.Transform.Position = new Vector3(0f, 0f, -10f);

            // Each canvas shows a square in the centre. The squares are 80, 60 and 40 pixels wide.
            var level = Page.Canvas(5, CanvasMode.World);
            level.Transform.LocalScale = Vector3.One * (10f / 180f);
            Square(level, 80f, Color.Red);
            var front = Page.Canvas(mode: CanvasMode.Camera);
            front.Camera = camera;
            Square(front, 60f * 6f, Color.Green);
            var over = Page.Canvas(-5);
            Square(over, 40f * 6f, Color.Blue);
            return over;
        });
        game.StepFrames(1);
        var picture = Picture.OfScreen();
        picture.Should(IsNear(picture[160 - 37, 90], Color.Red) && IsNear(picture[160 - 27, 90], Color.Green)
            && IsNear(picture[160 - 17, 90], Color.Blue)
            && IsNear(picture[160 - 43, 90], Sky), "The squares aren't nested", "canvases");

        hud.Enabled = false;
        game.StepFrames(1);
        Assert.True(IsNear(Picture.OfScreen()[160, 90], Color.Green));
    }

    [Fact]
    public void Immediate_mode_drawing_appears_in_front_of_all_canvases()
    {
        using var game = new SteppedGame(new SdlWindow("Immediate", new Vector2Int(320, 180)));
        game.Build(() =>
        {
            Square(Page.Canvas(CanvasOrder.Indicator), 3000f, Color.Black);
            return new SceneObject("Bar").Add<Bar>();
        });
        game.StepFrames(2);
        var picture = Picture.OfScreen();
        picture.Should(IsNear(picture[11, 179 - 21], Color.Red) && IsNear(picture[9, 179 - 21], Color.Black)
            && IsNear(picture[11, 179 - 19], Color.Black), "The bar is not where it should be", "immediate");
        int left = 0, right = 0;
        for (var x = 0; x < 320; x++)
        for (var y = 0; y < 40; y++)
            if (picture[x, y].g > 128) _ = x < 160 ? left++ : right++;
        picture.Should(left == 0 && right > 20, "The label isn't on the right", "immediate");
    }

    private static void Square(Component canvas, float size, Color color) =>
        Page.Rect(canvas, 0f, 0f, size, size).Object.Add<Image>().Color = color;

    private static bool IsNear(Color32 a, Color32 b) =>
        System.Math.Abs(a.r - b.r) + System.Math.Abs(a.g - b.g) + System.Math.Abs(a.b - b.b) < 12;

    private sealed class Bar : Component
    {
        protected internal override void OnImmediateDraw()
        {
            Immediate.Color = Color.Red;
            Immediate.DrawTexture(new Rect(10f, 20f, 100f, 30f), null);
            Immediate.Color = Color.Green;
            Immediate.LabelAtRight(new Rect(10f, 150f, 300f, 20f), "Build 12");
        }
    }
}
