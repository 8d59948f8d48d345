/*
 * Checks two interface materials by reading pixels on both sides of an expected border. Each test
 * puts an image with the material on a canvas, renders a frame and compares brightness at fixed
 * positions, which depend on the 320 by 180 window and its centre at (160, 90).
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class InterfaceShaderTests
{
    [Fact]
    public void Interface_panel_blurs_the_scene_behind_it()
    {
        using var game = new SteppedGame(new SdlWindow("Blur", new Vector2Int(320, 180)));
        var pane = game.Build(() =>
        {
            Stage.Camera(new Vector3(0f, 0f, -10f));
            // The box spans x from 0 to 10, so the border between dark and light runs down the
            // middle, at column 160.
            Stage.Box(new Vector3(5f, 0f, 0f), new Vector3(10f, 20f, 1f), Color.White);
            var image = Page.Rect(Page.Canvas(), 0f, 0f, 4000f, 500f).Object.Add<Image>();
            image.Material = new Material("Interface/Blur");
            return image;
        });
        game.StepFrames(1);
        var soft = Picture.OfScreen();
        // These pixels are outside the blurred area, so the border between dark and light must still be sharp.
        soft.Should(soft[157, 170].r < 20 && soft[163, 170].r > 180, "The scene outside the panel is blurred", "blur");
        // Three pixels from the border the blur must lighten the dark side and darken the light
        // side compared with column 200.
        soft.Should(soft[157, 90].r is > 20 and < 180 && soft[163, 90].r < soft[200, 90].r - 10,
            "The scene behind the panel isn't blurred", "blur");

        pane.Material!.SetFloat("_Amount", 0f);
        game.StepFrames(1);
        var sharp = Picture.OfScreen();
        // With an amount of 0 the panel must leave the scene as it is, so the reference picture is
        // the one without it.
        pane.Enabled = false;
        game.StepFrames(1);
        sharp.ShouldMatch(Picture.OfScreen(), "blur-none");
    }

    [Fact]
    public void Half_full_liquid_gauge_is_coloured_only_in_its_lower_half()
    {
        using var game = new SteppedGame(new SdlWindow("Gauge", new Vector2Int(320, 180)));
        game.Build(() =>
        {
            Stage.Camera(new Vector3(0f, 0f, -10f));
            var gauge = Page.Rect(Page.Canvas(), 0f, 0f, 600f, 600f).Object.Add<Image>();
            gauge.Color = Color.Red;
            gauge.Material = new Material("Interface/Liquid");
            gauge.Material.SetVector("_ScaleRatio", new Vector4(1f, 1f, 0f, 0.5f));
            return gauge;
        });
        game.StepFrames(1);
        var shown = Picture.OfScreen();
        // Rows count upwards: 60 is below the middle row 90 and must be red, 110 is above it and
        // must stay dark.
        shown.Should(shown[160, 60].r > 200 && shown[160, 110].r < 10, "The liquid does not end in the middle", "gauge");
    }
}
