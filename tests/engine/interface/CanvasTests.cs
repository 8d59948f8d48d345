/*
 * Checks what canvases draw and what they report under a point: stacking, clipping by masks,
 * partly filled images, opacity and batching. A test builds a small interface with Page inside a
 * SteppedGame, lets frames run so that the canvas rebuilds its batch, then reads the vertices or
 * asks Canvases.Hit. The screen centre is at (640, 360), and tests that compare pixel positions
 * set ReferenceHeight to 720, so one canvas unit is one pixel there.
 */
using System;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class CanvasTests
{
    [Fact]
    public void Canvas_with_a_higher_sorting_order_is_drawn_on_top()
    {
        using var game = new SteppedGame();
        var fader = Page.Canvas(CanvasOrder.Fader);
        Page.Rect(fader, "Cover").Object.Add<Image>();
        var hud = Page.Canvas();
        var first = Page.Rect(hud, 0f, 0f, 100f, 100f, "First").Object.Add<Image>();
        var second = Page.Rect(hud, 0f, 0f, 100f, 100f, "Second").Object.Add<Image>();
        game.StepFrames(1);
        // Roots runs from the bottom canvas to the top one, so hud comes before fader although it
        // was created later.
        Assert.Equal([hud, fader], Canvases.Roots);
        Assert.Same(fader, Canvases.RootOf(Canvases.Hit(new Vector2(640f, 360f))!.Transform));

        fader.Enabled = false;
        // Both images cover the same square, so the later sibling wins. No frame runs between
        // these changes and the hits, so Hit has to follow them at once.
        Assert.Same(second, Canvases.Hit(new Vector2(640f, 360f)));
        first.Transform.SiblingIndex = 1;
        Assert.Same(first, Canvases.Hit(new Vector2(640f, 360f)));

        // A screen that opens while the fader covers everything must be drawn above the fader.
        fader.Enabled = true;
        var launcher = Page.Canvas(CanvasOrder.LoadScreen);
        var tile = Page.Rect(launcher, "Tile").Object.Add<Image>();
        game.StepFrames(1);
        Assert.Same(launcher, Canvases.Roots[^1]);
        Assert.Same(tile, Canvases.Hit(new Vector2(640f, 360f)));
    }

    [Fact]
    public void Mask_hides_the_parts_of_its_children_outside_its_area()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        canvas.ReferenceHeight = 720f;
        var mask = Page.Rect(canvas, 0f, 0f, 200f, 100f, "Mask").Object.Add<Mask>();
        var chip = Page.Rect(mask, 50f, 0f, 300f, 20f, "Chip").Object.Add<Image>();
        game.StepFrames(1);
        // The mask spans x 540 to 740. The chip is centred at 690 and 300 wide, so it would reach
        // from 540 to 840 and loses its right 100 pixels.
        AssertShown(canvas, 540f, 350f, 740f, 370f);
        // x 750 lies in the chip but outside the mask, so clipping must apply to hits as well.
        Assert.Null(Canvases.Hit(new Vector2(750f, 360f)));
        Assert.Same(chip, Canvases.Hit(new Vector2(730f, 360f)));

        mask.Object.Add<Image>().FillAmount = 0.25f;
        // The hidden image still limits the mask to a quarter of its width, 540 to 590. If it were
        // drawn, its own vertices would widen the box checked below to y 310 and 410.
        mask.ShowImage = false;
        game.StepFrames(1);
        AssertShown(canvas, 540f, 350f, 590f, 370f);

        mask.Get<Image>()!.FillAmount = 0f;
        game.StepFrames(1);
        Assert.True(canvas.Batch.Vertices.IsEmpty);
    }

    /// <summary>
    /// The gauge spans x 100 to 200, and 60 pixels stay visible. Filled from the left, the cut lies
    /// 10 units of border plus 50 of the 80 middle units in, so u = 0.25 + 50 / 80 * 0.5 = 0.5625.
    /// From the right it lies 40 units in, so u = 0.25 + 30 / 80 * 0.5 = 0.4375.
    /// </summary>
    [Theory]
    [InlineData(FillOrigin.Left, 100f, 160f, 0f, 0.5625f)]
    [InlineData(FillOrigin.Right, 140f, 200f, 0.4375f, 1f)]
    public void Partly_filled_gauge_shows_only_part_of_its_image(FillOrigin origin, float left, float right, float uLeft,
        float uRight)
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        canvas.ReferenceHeight = 720f;
        var gauge = Page.Rect(canvas, -490f, 0f, 100f, 20f).Object.Add<Image>();
        // The borders of the sprite are a quarter of its texture, and 10 units wide on the canvas.
        var texture = new Texture2D(40, 40);
        gauge.Sprite = new Sprite(texture, new Rect(0f, 0f, 40f, 40f), default, 100f, new Vector4(10f, 0f, 10f, 0f));
        (gauge.Kind, gauge.FillOrigin, gauge.FillAmount) = (ImageKind.Sliced, origin, 0.6f);
        game.StepFrames(1);
        var corners = canvas.Batch.Vertices.ToArray();
        Assert.Equal((left, right), (corners.Min(corner => corner.Position.x), corners.Max(corner => corner.Position.x)));
        Assert.Equal(uLeft, corners.Min(corner => corner.TextureAt.x), 4);
        Assert.Equal(uRight, corners.Max(corner => corner.TextureAt.x), 4);
    }

    [Fact]
    public void Rotated_mask_clips_its_children_along_its_rotated_edges()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        canvas.ReferenceHeight = 720f;
        var mask = Page.Rect(canvas, 0f, 0f, 100f, 100f, "Mask").Object.Add<Mask>();
        mask.Transform.LocalEulerAngles = new Vector3(0f, 0f, 45f);
        var picture = Page.Rect(mask, 0f, 0f, 400f, 400f);
        picture.LocalEulerAngles = new Vector3(0f, 0f, -45f);
        picture.Object.Add<Image>();
        game.StepFrames(1);
        // Half the diagonal of the mask. The picture turns back by 45 degrees, so it is upright on
        // the screen and larger than the mask's diamond.
        var half = 50f * MathF.Sqrt(2f);
        AssertShown(canvas, 640f - half, 360f - half, 640f + half, 360f + half);
        // Points on the diamond's edge have |x| + |y| = half. A clip to the upright bounding box
        // would pass the check above but give 2 * half at its corners.
        foreach (var corner in canvas.Batch.Vertices)
            Assert.Equal(half, MathF.Abs(corner.Position.x - 640f) + MathF.Abs(corner.Position.y - 360f), 2);
    }

    [Fact]
    public void Text_without_a_RectTransform_logs_an_error()
    {
        using var game = new SteppedGame();
        var text = new SceneObject("Lost").Add<TextElement>();
        text.Font = FontAsset.Body(FontScript.Latin);
        text.Text = "Nobody sees me";
        game.StepFrames(1);
        text.Enabled = false;
        game.StepFrames(1);
        Assert.Contains("has no RectTransform", Assert.Single(game.Log).Message, System.StringComparison.Ordinal);
        new SceneObject("Group").Add<CanvasGroup>();
        Assert.Contains("CanvasGroup has no effect", game.Log[1].Message, System.StringComparison.Ordinal);
    }

    [Fact]
    public void Image_moved_to_another_canvas_disappears_from_the_previous_one()
    {
        using var game = new SteppedGame();
        Canvas first = Page.Canvas(), second = Page.Canvas();
        var holder = new SceneObject("Holder");
        holder.Transform.SetParent(first.Transform);
        var image = Page.Rect(holder.Transform, 0f, 0f, 50f, 50f).Object.Add<Image>();
        game.StepFrames(1);
        // Only the holder gets a new parent, so the image has to notice a different canvas further
        // up.
        holder.Transform.SetParent(second.Transform);
        game.StepFrames(1);
        image.Color = Color.Red;
        game.StepFrames(1);
        Assert.Equal((0, (Color32)Color.Red), (first.Batch.Vertices.Length, second.Batch.Vertices[0].Color));
    }

    [Fact]
    public void Several_panels_and_their_texts_are_rendered_in_one_draw_call()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        for (var i = 0; i < 5; i++) Page.Button(canvas, 0f, i * 60f).GetInChildren<TextElement>()!.Font = FontAsset.Body(FontScript.Latin);
        game.StepFrames(2);
        Canvases.MarkChanged(canvas.Transform);
        game.StepFrames(1);
        Assert.Equal(1, canvas.Batch.Draws.Length);
    }

    [Fact]
    public void Opacities_of_nested_canvas_groups_are_multiplied()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        var outer = Page.Rect(canvas).Object.Add<CanvasGroup>();
        var inner = Page.Rect(outer).Object.Add<CanvasGroup>();
        Page.Rect(inner).Object.Add<Image>();
        (outer.Alpha, inner.Alpha) = (0.5f, 0.5f);
        game.StepFrames(1);
        // 0.5 * 0.5 = 0.25, and 0.25 * 255 = 63.75 is rounded to 64.
        Assert.Equal(64, canvas.Batch.Vertices[0].Color.a);
        outer.Alpha = 0f;
        game.StepFrames(1);
        Assert.True(canvas.Batch.Vertices.IsEmpty);
    }

    /// <summary>
    /// Takes the box around the whole batch, so other visible elements on the canvas would distort
    /// it. Min throws on an empty batch, which is why tests that expect nothing check IsEmpty
    /// instead.
    /// </summary>
    private static void AssertShown(Canvas canvas, float left, float bottom, float right, float top)
    {
        var corners = canvas.Batch.Vertices.ToArray().Select(corner => corner.Position).ToArray();
        Assert.Equal(left, corners.Min(corner => corner.x), 2);
        Assert.Equal(bottom, corners.Min(corner => corner.y), 2);
        Assert.Equal(right, corners.Max(corner => corner.x), 2);
        Assert.Equal(top, corners.Max(corner => corner.y), 2);
    }
}
