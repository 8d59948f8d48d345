/*
 * Checks the arithmetic that turns anchors, offsets and pivots into rectangles and world
 * positions. Tests set a property of a RectTransform or resize its parent and read the result,
 * often without stepping a frame, so these values have to be current straight after the change.
 * World positions are screen pixels here, except on the canvas attached to a camera, which lies in
 * the scene.
 */
using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class InterfaceRectangleTests
{
    [Fact]
    public void HUD_keeps_its_proportions_at_every_resolution()
    {
        using var game = new SteppedGame();
        var bar = Page.Rect(Page.Canvas(), "Bar");
        bar.SetAnchors(new Vector2(0.5f, 0f), new Vector2(1f, 0f), new Vector2(100f, 40f), new Vector2(-60f, 94f));

        Display.SetResolution(2400, 1080, true);
        game.StepFrames(1);
        // At a height of 1080 one unit is one pixel: left is 2400 / 2 + 100 = 1300 and right is
        // 2400 - 60 = 2340. Half the resolution below halves all four edges.
        AssertCorners(bar, 1300f, 40f, 2340f, 94f);

        Display.SetResolution(1200, 540, true);
        game.StepFrames(1);
        AssertCorners(bar, 650f, 20f, 1170f, 47f);
    }

    [Fact]
    public void Interface_element_can_be_moved_by_setting_its_world_position()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        canvas.ReferenceHeight = 720f;
        var box = Page.Rect(canvas, 10f, 20f, 100f, 60f);
        game.StepFrames(1);
        Assert.Equal(new Vector3(650f, 380f, 0f), box.Position);

        box.Position = new Vector3(100f, 100f, 0f);
        // The anchors sit at the centre (640, 360), so 100 - 640 = -540 and 100 - 360 = -260.
        Assert.Equal(new Vector2(-540f, -260f), box.AnchoredPosition);
        box.AnchorMin = box.AnchorMax = Vector2.Zero;
        // Moving the anchors keeps AnchoredPosition, so the box jumps: the same values now count
        // from the lower left corner of the screen.
        Assert.Equal(new Vector3(-540f, -260f, 0f), box.Position);

        // When the parent changes, the rectangle keeps either its screen position or its local values.
        var frame = Page.Rect(canvas, 0f, 0f, 400f, 400f);
        box.Position = new Vector3(640f, 360f, 0f);
        box.SetParent(frame);
        Assert.Equal(new Vector3(640f, 360f, 0f), box.Position);
        // The box is still anchored to its parent's lower left corner, which is now (440, 160):
        // 640 - 440 = 200 and 360 - 160 = 200.
        Assert.Equal(new Vector2(200f, 200f), box.AnchoredPosition);
    }

    [Fact]
    public void Width_of_an_interface_element_can_be_set_regardless_of_its_anchors()
    {
        using var game = new SteppedGame();
        var parent = Page.Rect(Page.Canvas(), 0f, 0f, 400f, 300f);
        var child = Page.Rect(parent, "Child");
        child.Fill();
        var listener = child.Object.Add<SizeListener>();

        child.SetWidth(150f);
        // The anchors span the parent's 400 units and SizeDelta holds the difference, 150 - 400 =
        // -250.
        Assert.Equal(new Vector2(-250f, 0f), child.SizeDelta);
        Assert.Equal(new Vector2(150f, 300f), child.Rect.Size);
        parent.SizeDelta = new Vector2(400f, 500f);
        Assert.Equal(500f, child.Rect.height);
        child.AnchoredPosition = new Vector2(5f, 5f);
        // SetWidth and the parent's new height count. The move does not, and Fill ran before the
        // listener was added.
        Assert.Equal(2, listener.Count);
    }

    [Fact]
    public void Interface_element_with_a_fixed_aspect_ratio_fits_into_its_parent()
    {
        using var game = new SteppedGame();
        var parent = Page.Rect(Page.Canvas(), 0f, 0f, 400f, 100f);
        var fitter = Page.Rect(parent, "Picture").Object.Add<AspectRatioFitter>();
        var area = (RectTransform)fitter.Transform;
        fitter.AspectRatio = 2f;
        Assert.Equal(new Vector2(200f, 100f), area.Rect.Size);
        parent.SetWidth(100f);
        Assert.Equal(new Vector2(100f, 50f), area.Rect.Size);
        fitter.Mode = AspectMode.EnvelopeParent;
        // The parent is now 100 by 100. Covering it at a ratio of 2 takes 200 by 100, while
        // fitting inside it gave 100 by 50.
        Assert.Equal(new Vector2(200f, 100f), area.Rect.Size);
        fitter.AspectRatio = 0f;
        // No size follows from a ratio of 0, so the last one has to stay.
        Assert.Equal(new Vector2(200f, 100f), area.Rect.Size);
    }

    [Fact]
    public void Interface_element_copied_into_a_hidden_menu_has_the_correct_size()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        var original = Page.Rect(Page.Rect(canvas, 0f, 0f, 200f, 100f), "Row");
        original.Fill(10f);
        var button = Page.Button(original, 30f, 0f);
        button.Neighbours = new ControlNeighbours { isExplicit = true, up = button };

        var page = Page.Rect(canvas, 0f, 0f, 600f, 300f);
        page.Object.SetActive(false);
        var copy = original.Copy(page);
        // The margins of 10 are kept in the larger parent, 600 - 20 = 580 and 300 - 20 = 280, even
        // though it is hidden.
        Assert.Equal(new Vector2(580f, 280f), copy.Rect.Size);
        var copiedButton = copy.GetInChildren<Button>(includeInactive: true)!;
        Assert.Equal(new Vector2(30f, 0f), ((RectTransform)copiedButton.Transform).AnchoredPosition);
        // A reference within the copied branch must lead to the copy, not back to the original
        // button.
        Assert.Same(copiedButton, copiedButton.Neighbours.up);
    }

    [Fact]
    public void Canvas_attached_to_a_camera_fills_the_view_of_that_camera()
    {
        using var game = new SteppedGame();
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = 5f;
        camera.Transform.Position = new Vector3(10f, 0f, -20f);
        var canvas = Page.Canvas(mode: CanvasMode.Camera);
        canvas.Camera = camera;
        canvas.PlaneDistance = 3f;
        game.StepFrames(1);

        Span<Vector3> corners = stackalloc Vector3[4];
        ((RectTransform)canvas.Transform).GetWorldCorners(corners);
        // OrthographicSize is half the height of the view, so half its width is 5 * 16 / 9. The
        // plane lies 3 units in front of the camera, at -20 + 3 = -17.
        Assert.Equal(0f, Vector3.Distance(corners[0], new Vector3(10f - 5f * 16f / 9f, -5f, -17f)), 3);
        Assert.Equal(0f, Vector3.Distance(corners[2], new Vector3(10f + 5f * 16f / 9f, 5f, -17f)), 3);
    }

    /// <summary>
    /// Expects the corners clockwise from the lower left, in screen pixels.
    /// </summary>
    private static void AssertCorners(RectTransform area, float left, float bottom, float right, float top)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        area.GetWorldCorners(corners);
        Assert.Equal(new Vector3(left, bottom, 0f), corners[0], Near);
        Assert.Equal(new Vector3(left, top, 0f), corners[1], Near);
        Assert.Equal(new Vector3(right, top, 0f), corners[2], Near);
        Assert.Equal(new Vector3(right, bottom, 0f), corners[3], Near);
    }

    private static bool Near(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 0.01f;

    private sealed class SizeListener : Component
    {
        public int Count { get; private set; }
        protected internal override void OnSizeChanged() => Count++;
    }
}
