/*
 * Checks how layout groups share out space among their children and when they do so. A test builds
 * a row, column or grid, sets sizes through LayoutElement or a custom ILayoutElement, and lets the
 * layout run before it reads the rectangles. The groups place children from their upper left
 * corner, so offsets further down are negative. Runner, Widener and HalfAsHigh are helper
 * components that change the layout from a routine or from OnSizeChanged, and the change must
 * still take effect in the same frame.
 */
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class LayoutTests
{
    [Fact]
    public void Changed_layout_settings_resize_elements_before_the_end_of_the_frame()
    {
        using var game = new SteppedGame();
        var column = Page.Rect(Page.Canvas(), "Bars");
        column.Fill();
        column.Object.Add<VerticalLayoutGroup>();
        var parts = Enumerable.Range(0, 3).Select(_ => Page.Rect(column).Object.Add<LayoutElement>()).ToArray();
        game.StepFrames(1);

        var heights = new List<float>();
        column.Object.Add<Runner>().StartRoutine(Cover());
        game.StepFrames(1);
        // The filled column is 1080 units high and the weights add up to 1, so the parts get 0.1,
        // 0.8 and 0.1 of it.
        Assert.Equal([108f, 864f, 108f], heights.Select(height => System.MathF.Round(height, 2)));

        IEnumerator Cover()
        {
            parts[1].FlexibleHeight = 0.8f;
            parts[0].FlexibleHeight = parts[2].FlexibleHeight = 0.1f;
            // The layout has to run between the new weights and this point, or the heights read
            // below would be the old ones.
            yield return Wait.FrameEnd;
            heights.AddRange(parts.Select(part => ((RectTransform)part.Transform).Rect.height));
        }
    }

    /// <summary>
    /// Two gaps of 5 leave 90, 150 or 300 units. The minimums add up to 100 and the preferred
    /// widths to 200, counting 40 for the third element, which sets none. With 150, half of the
    /// extra 100 is available: 40 + 20 = 60 and 20 + 30 = 50. With 300, the 100 left over go to the
    /// third element: 40 + 100 = 140.
    /// </summary>
    [Theory]
    [InlineData(100f, new[] { 40f, 20f, 40f })] // less than the minimum: nobody goes below it
    [InlineData(160f, new[] { 60f, 50f, 40f })] // halfway from the minimum to what is preferred
    [InlineData(310f, new[] { 80f, 80f, 140f })] // the rest goes to the flexible one
    public void Horizontal_layout_gives_spare_width_to_flexible_elements(float width, float[] expected)
    {
        using var game = new SteppedGame();
        var row = Page.Rect(Page.Canvas(), 0f, 0f, width, 50f);
        row.Object.Add<HorizontalLayoutGroup>().Spacing = 5f;
        var elements = Enumerable.Range(0, 3).Select(_ => Page.Rect(row).Object.Add<LayoutElement>()).ToArray();
        (elements[0].MinWidth, elements[0].PreferredWidth) = (40f, 80f);
        (elements[1].MinWidth, elements[1].PreferredWidth) = (20f, 80f);
        (elements[2].MinWidth, elements[2].FlexibleWidth) = (40f, 1f);
        game.StepFrames(1);
        Assert.Equal(expected, elements.Select(element => ((RectTransform)element.Transform).Rect.width));
        Assert.All(elements, element => Assert.Equal(50f, ((RectTransform)element.Transform).Rect.height));
        Assert.Equal(expected[0] + 5f, ((RectTransform)elements[1].Transform).OffsetMin.x, 3);
    }

    [Fact]
    public void Layout_settings_with_the_highest_priority_determine_the_size_of_an_element()
    {
        using var game = new SteppedGame();
        var row = Page.Rect(Page.Canvas(), 0f, 0f, 300f, 50f);
        row.Object.Add<HorizontalLayoutGroup>().ChildAlignment = Alignment.BottomRight;
        row.Get<HorizontalLayoutGroup>()!.Stretch = false;
        var item = Page.Rect(row);
        LayoutElement low = item.Object.Add<LayoutElement>(), high = item.Object.Add<LayoutElement>();
        (low.PreferredWidth, low.PreferredHeight) = (90f, 20f);
        // This layout element has the highest priority, but sets no height, so the height of the other layout element applies.
        (high.PreferredWidth, high.LayoutPriority) = (40f, 2);
        game.StepFrames(1);
        Assert.Equal(new Vector2(40f, 20f), item.Rect.Size);
        // Aligned to the lower right, the item starts at 300 - 40 = 260, and its lower edge lies
        // 50 below the top of the row.
        Assert.Equal((260f, -50f), (item.OffsetMin.x, item.OffsetMin.y));
    }

    [Fact]
    public void Resizing_an_element_does_not_recalculate_the_whole_layout()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        var outer = Page.Rect(canvas, 0f, 0f, 300f, 300f);
        outer.Object.Add<VerticalLayoutGroup>().Stretch = false;
        var inner = Page.Rect(outer, "Gauge");
        inner.Object.Add<HorizontalLayoutGroup>().Stretch = false;
        var fixedHeight = inner.Object.Add<LayoutElement>();
        // Fixes the height that inner asks of outer, so a taller child within inner need not
        // concern outer.
        fixedHeight.PreferredHeight = fixedHeight.MinHeight = 100f;
        var fluid = Page.Rect(inner, 0f, 0f, 20f, 20f);
        var other = Page.Rect(canvas, 0f, 0f, 100f, 100f);
        other.Object.Add<VerticalLayoutGroup>();
        Page.Rect(other);
        game.StepFrames(2);

        var passes = Layout.Passes;
        game.StepFrames(1);
        Assert.Equal(passes, Layout.Passes);
        for (var height = 21f; height <= 30f; height++)
        {
            fluid.SetHeight(height);
            game.StepFrames(1);
            Assert.Equal(height, fluid.Rect.height);
        }

        // Ten resizes may cost one pass each. The heights start at 21 because the element is
        // already 20 high and each step has to be a real change.
        Assert.Equal(passes + 10, Layout.Passes);
    }

    [Fact]
    public void Layout_gives_a_wrapped_text_enough_height_for_all_its_lines()
    {
        using var game = new SteppedGame();
        var column = Page.Rect(Page.Canvas(), 0f, 0f, 300f, 600f);
        column.Object.Add<VerticalLayoutGroup>();
        var text = Page.Rect(column).Object.Add<TextElement>();
        text.Font = FontAsset.Body(FontScript.Latin);
        text.FontSize = 40f;
        text.Text = "Three words here and many more";
        var below = Page.Rect(column, 0f, 0f, 10f, 30f);
        game.StepFrames(1);
        Assert.True(text.LineCount > 1);
        Assert.Equal(text.PreferredHeight, text.Area.Rect.height, 3);
        // The column has no spacing, so the next element begins right where the text ends.
        Assert.Equal(-text.PreferredHeight, below.OffsetMax.y, 3);

        text.Text = "One";
        // Updates layout and text without a frame; the shorter text must pull up the element below
        // it as well.
        Canvases.UpdateNow();
        Assert.Equal(1, text.LineCount);
        Assert.Equal(-text.PreferredHeight, below.OffsetMax.y, 3);
    }

    [Fact]
    public void Grid_layout_leaves_no_gap_for_hidden_children()
    {
        using var game = new SteppedGame();
        var area = Page.Rect(Page.Canvas(), 0f, 0f, 330f, 400f);
        var grid = area.Object.Add<GridLayoutGroup>();
        grid.Spacing = new Vector2(10f, 20f);
        var cells = Enumerable.Range(0, 6).Select(_ => Page.Rect(area)).ToArray();
        cells[1].Object.SetActive(false);
        cells[2].Object.Add<LayoutElement>().IgnoreLayout = true;
        game.StepFrames(1);
        // Cells 1 and 2 take no slot, so cell 4 is third and cell 5 fourth. Cells are 100 by 100,
        // and 3 * 100 + 2 * 10 = 320 fits into 330, which gives three columns. Cell 4 starts at 2
        // * 110 = 220, and cell 5 opens the second row with its lower edge at -(100 + 20 + 100) =
        // -220.
        Assert.Equal(new Vector2(220f, -100f), cells[4].OffsetMin);
        Assert.Equal(new Vector2(0f, -220f), cells[5].OffsetMin);

        cells[1].Object.SetActive(true);
        grid.CellSize = new Vector2(160f, 90f);
        game.StepFrames(1);
        // Now two columns fit exactly, 2 * 160 + 10 = 330, and cell 1 is back in the second slot
        // at 160 + 10 = 170.
        Assert.Equal(new Vector2(170f, -90f), cells[1].OffsetMin);
    }

    [Fact]
    public void Size_change_callback_can_change_the_layout_in_the_same_frame()
    {
        using var game = new SteppedGame();
        var column = Page.Rect(Page.Canvas(), 0f, 0f, 200f, 600f);
        column.Object.Add<VerticalLayoutGroup>();
        var half = Page.Rect(column).Object.Add<HalfAsHigh>();
        game.StepFrames(1);
        Assert.Equal(100f, ((RectTransform)half.Transform).Rect.height);
        column.SetWidth(300f);
        game.StepFrames(1);
        // The group passes the new width on while the layout runs, and only then does the callback
        // ask for 300 / 2 = 150, so one frame must allow for another round.
        Assert.Equal(150f, ((RectTransform)half.Transform).Rect.height);
    }

    [Fact]
    public void Size_change_callback_can_resize_a_neighbouring_element()
    {
        using var game = new SteppedGame();
        var row = Page.Rect(Page.Canvas(), 0f, 0f, 600f, 100f);
        row.Object.Add<HorizontalLayoutGroup>();
        var first = Page.Rect(row);
        first.Object.Add<LayoutElement>().FlexibleWidth = 1f;
        var second = Page.Rect(row);
        first.Object.Add<Widener>().Neighbour = second.Object.Add<LayoutElement>();
        game.StepFrames(1);
        // The callback of the first element requests 100 units for the second, so the first must
        // end with 600 - 100 = 500.
        Assert.Equal((500f, 100f, 500f), (first.Rect.width, second.Rect.width, second.OffsetMin.x));
    }

    private sealed class Runner : Component;

    private sealed class Widener : Component
    {
        public LayoutElement? Neighbour { get; set; }

        protected internal override void OnSizeChanged()
        {
            // Neighbour is null until the test assigns it, and a size change before that has no
            // effect.
            if (Neighbour is not null) Neighbour.PreferredWidth = 100f;
        }
    }

    /// <summary>A custom layout element like those of the game: its preferred height is half its current width.</summary>
    private sealed class HalfAsHigh : Component, ILayoutElement
    {
        private float height;

        public float MinWidth => -1f;
        public float PreferredWidth => -1f;
        public float FlexibleWidth => -1f;
        public float MinHeight => -1f;
        public float PreferredHeight => height;
        public float FlexibleHeight => -1f;
        public int LayoutPriority => 1;

        /// <summary>
        /// Sets the starting height from the current width instead of waiting for the first resize.
        /// </summary>
        protected internal override void OnEnabled() => OnSizeChanged();

        protected internal override void OnSizeChanged()
        {
            var next = ((RectTransform)Transform).Rect.width * 0.5f;
            // Ends the cycle: Mark leads to another layout round, and a round that leaves the
            // width alone must not ask for one more.
            if (next == height) return;
            height = next;
            Layout.Mark(Transform);
        }
    }
}
