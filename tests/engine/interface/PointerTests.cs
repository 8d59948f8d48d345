/*
 * Checks how mouse, touch and wheel input reaches buttons, popups and scrolling lists. Each test
 * builds a small page in a SteppedGame, queues events on its FakeInput and steps frames so that
 * the interface handles them. The results are read from click counters, from list positions or
 * from the diary of a Listener, which records enter, exit and click in order of arrival. Tests
 * with pointer input need an InterfaceInput in the scene before the first frame, usually from
 * Start.
 */
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class PointerTests
{
    /// <summary>
    /// The screen position of an element that Page places at (0, 0).
    /// </summary>
    private static readonly Vector2 Middle = new(640f, 360f);

    [Fact]
    public void Click_on_a_label_reaches_the_button_behind_it()
    {
        using var game = new SteppedGame();
        Start();
        var button = Page.Button(Page.Canvas(), 0f, 0f);
        var diary = Listen(button);
        var clicks = 0;
        button.Clicked += () => clicks++;
        game.StepFrames(1);

        game.Host.FakeInput.MoveMouse(Middle);
        // The diary is compared as a whole after each stage, so an additional enter or exit, for
        // example between the button and its label, would also fail the test.
        game.StepFrames(2);
        Assert.Equal(["enter"], diary);
        game.Host.FakeInput.Press(MouseControl.LeftButton);
        game.StepFrames(1);
        game.Host.FakeInput.Release(MouseControl.LeftButton);
        game.StepFrames(1);
        Assert.Equal(["enter", "click LeftButton"], diary);
        Assert.Equal(1, clicks);

        game.Host.FakeInput.MoveMouse(Vector2.Zero);
        game.StepFrames(1);
        Assert.Equal(["enter", "click LeftButton", "exit"], diary);
    }

    [Fact]
    public void Hiding_the_cursor_while_a_mouse_button_is_held_causes_no_click()
    {
        using var game = new SteppedGame();
        // Created here rather than by Start, because the test needs the component to switch its
        // mouse input off and on.
        var input = new SceneObject("Input").Add<InterfaceInput>();
        var button = Page.Button(Page.Canvas(), 0f, 0f);
        var diary = Listen(button);
        game.StepFrames(1);
        game.Host.FakeInput.MoveMouse(Middle);
        game.Host.FakeInput.Press(MouseControl.LeftButton);
        game.StepFrames(1);
        input.AcceptsMouse = false;
        game.StepFrames(1);
        // The button is released while the mouse is ignored. When the mouse is accepted again, the
        // earlier press must be forgotten, or the pointer over the button would complete a click.
        game.Host.FakeInput.Release(MouseControl.LeftButton);
        game.StepFrames(1);
        input.AcceptsMouse = true;
        game.StepFrames(2);
        // The second enter shows that the pointer is found again without having moved. No click is
        // recorded.
        Assert.Equal(["enter", "exit", "enter"], diary);
    }

    [Fact]
    public void Losing_window_focus_while_a_mouse_button_is_held_causes_no_click()
    {
        using var game = new SteppedGame();
        Start();
        var diary = Listen(Page.Button(Page.Canvas(), 0f, 0f));
        game.StepFrames(1);
        game.Host.FakeInput.MoveMouse(Middle);
        game.Host.FakeInput.Press(MouseControl.LeftButton);
        game.StepFrames(1);
        game.Host.FakeInput.LoseFocus();
        game.StepFrames(1);
        game.Host.FakeInput.GainFocus();
        // The release arrives together with the regained focus, while the pointer is still over
        // the button. It must not be paired with the press from before the loss.
        game.Host.FakeInput.Release(MouseControl.LeftButton);
        game.StepFrames(2);
        Assert.Equal(["enter", "exit", "enter"], diary);
    }

    [Fact]
    public void Popup_blocks_clicks_on_the_menu_behind_it()
    {
        using var game = new SteppedGame();
        Start();
        int menu = 0, popup = 0;
        Page.Button(Page.Canvas(CanvasOrder.Menu), 0f, 0f).Clicked += () => menu++;
        // One order above the menu, so the popup gets the pointer first. Both buttons are at the
        // same place, and only the order decides which one is clicked.
        var dialog = Page.Canvas(CanvasOrder.Menu + 1);
        var group = dialog.Object.Add<CanvasGroup>();
        Page.Rect(dialog, 0f, 0f, 600f, 400f, "Paper").Object.Add<Image>();
        var answer = Page.Button(dialog, 0f, 0f);
        answer.Clicked += () => popup++;
        game.StepFrames(1);

        Click(game, Middle);
        Assert.Equal((0, 1), (menu, popup));
        // Even without the answer button, the background of the popup must block clicks on the menu.
        answer.Object.SetActive(false);
        Click(game, Middle);
        Assert.Equal((0, 1), (menu, popup));
        // Once the group lets the pointer through, the same click reaches the menu, which proves
        // that the popup was what blocked it before.
        group.BlocksPointer = false;
        Click(game, Middle);
        Assert.Equal((1, 1), (menu, popup));
    }

    [Theory]
    [InlineData(0.1, true)]
    [InlineData(0.3, false)]
    public void Long_touch_does_not_count_as_a_tap(double seconds, bool isTap)
    {
        using var game = new SteppedGame();
        Start();
        var button = Page.Button(Page.Canvas(), 0f, 0f);
        var diary = Listen(button);
        var item = button.Object.Add<TapItem>();
        game.StepFrames(1);

        game.Host.FakeInput.Touch(1, Middle);
        game.Step(seconds);
        game.Host.FakeInput.EndTouch(1, Middle);
        game.StepFrames(2);
        // A touch enters the button twice, once when it begins and once when it ends. TapItem
        // depends on this second notification. The click follows for short and long touches alike;
        // only the highlight depends on the duration.
        Assert.Equal(["enter", "enter", "click LeftButton", "exit"], diary);
        Assert.Equal(isTap, item.IsHighlighted);
    }

    [Fact]
    public void Finger_that_slides_off_a_button_does_not_click_it()
    {
        using var game = new SteppedGame();
        Start();
        var canvas = Page.Canvas();
        // The buttons are 150 units apart, which is 100 pixels at this screen height. The finger
        // is therefore lifted exactly at the centre of the second button.
        List<string> first = Listen(Page.Button(canvas, 0f, 0f)), second = Listen(Page.Button(canvas, 0f, 150f));
        game.StepFrames(1);
        game.Host.FakeInput.Touch(1, Middle);
        game.StepFrames(1);
        game.Host.FakeInput.EndTouch(1, Middle + new Vector2(0f, 100f));
        game.StepFrames(2);
        Assert.Equal(["enter", "exit"], first);
        // The second button is entered, but the touch did not begin there, so it gets no click
        // either.
        Assert.Equal(["enter", "exit"], second);
    }

    [Fact]
    public void Dragging_a_list_does_not_click_its_items()
    {
        using var game = new SteppedGame();
        Start();
        var view = Page.Rect(Page.Canvas(), 0f, 0f, 300f, 300f, "View").Object.Add<ScrollView>();
        view.Object.Add<Mask>();
        view.Content = Page.Rect(view, 0f, 0f, 300f, 900f, "Content");
        var clicks = 0;
        var item = Page.Button(view.Content, 0f, 0f);
        item.Clicked += () => clicks++;
        // Without a fade, the tint shows in the very next frame whether the button counts as
        // pressed.
        item.Colors = item.Colors with { pressed = Color.Red, fadeTime = 0f };
        view.VerticalPosition = 1f;
        game.StepFrames(1);
        // The content is 600 units taller than the view and centred on it, so its position runs
        // from -300 at the top of the list to 300 at the bottom.
        Assert.Equal(-300f, view.Content.AnchoredPosition.y, 3);

        // Scrolled to the middle, the content is at 0, which puts the item under the pointer.
        view.VerticalPosition = 0.5f;
        game.Host.FakeInput.MoveMouse(Middle);
        game.Host.FakeInput.Press(MouseControl.LeftButton);
        game.StepFrames(1);
        Assert.Equal(Color.Red, item.TargetGraphic!.Tint);
        // At this screen height, 40 pixels of the screen are 60 units of the canvas.
        game.Host.FakeInput.MoveMouse(Middle + new Vector2(0f, 40f));
        game.StepFrames(1);
        // As soon as the drag begins, the item is no longer pressed, so the release cannot click
        // it.
        Assert.NotEqual(Color.Red, item.TargetGraphic.Tint);
        game.Host.FakeInput.Release(MouseControl.LeftButton);
        game.StepFrames(1);
        // 60 of the 600 units are 0.1, and dragging upwards moves the list towards its end: 0.5 -
        // 0.1 = 0.4.
        Assert.Equal(0.4f, view.VerticalPosition, 3);
        Assert.Equal(0, clicks);

        game.Host.FakeInput.TurnWheel(1f);
        game.StepFrames(1);
        // One step of the wheel moves this list back by 0.1, which is also 60 units.
        Assert.Equal(0.5f, view.VerticalPosition, 3);
    }

    [Fact]
    public void Second_finger_does_not_move_a_list_that_is_being_dragged()
    {
        using var game = new SteppedGame();
        Start();
        var view = Page.Rect(Page.Canvas(), 0f, 0f, 300f, 300f, "View").Object.Add<ScrollView>();
        // Gives the view a surface that the pointer can hit, as there are no buttons in this list.
        view.Object.Add<Image>();
        view.Content = Page.Rect(view, 0f, 0f, 300f, 900f, "Content");
        var input = game.Host.FakeInput;
        input.Touch(1, Middle);
        input.Touch(2, Middle + new Vector2(0f, 60f));
        game.StepFrames(1);
        input.MoveTouch(1, Middle + new Vector2(0f, 40f));
        game.StepFrames(1);
        // Moves the second finger down by 120 pixels. If the list followed it, the position would
        // be off by 180 units.
        input.MoveTouch(2, Middle - new Vector2(0f, 60f));
        game.StepFrames(1);
        input.MoveTouch(1, Middle + new Vector2(0f, 50f));
        game.StepFrames(1);
        // Only the first finger counts: 50 pixels from its start are 75 units.
        Assert.Equal(75f, view.Content.AnchoredPosition.y, 2);
    }

    [Fact]
    public void Dragged_list_keeps_its_position_after_the_mouse_button_is_released()
    {
        using var game = new SteppedGame();
        Start();
        var view = Page.Rect(Page.Canvas(), 0f, 0f, 300f, 300f, "View").Object.Add<ScrollView>();
        view.Object.Add<Image>();
        view.Content = Page.Rect(view, 0f, 0f, 300f, 900f, "Content");
        game.Host.FakeInput.MoveMouse(Middle);
        game.Host.FakeInput.Press(MouseControl.LeftButton);
        game.StepFrames(1);
        game.Host.FakeInput.MoveMouse(Middle + new Vector2(0f, 40f));
        game.StepFrames(1);
        game.Host.FakeInput.Release(MouseControl.LeftButton);
        game.StepFrames(1);
        game.Host.FakeInput.MoveMouse(Middle);
        game.StepFrames(1);
        // Neither the way back of the mouse nor any momentum may change the 60 units that were
        // dragged.
        Assert.Equal(60f, view.Content.AnchoredPosition.y, 2);
    }

    [Fact]
    public void Scrolled_list_stays_visible_when_its_content_becomes_shorter()
    {
        using var game = new SteppedGame();
        var view = Page.Rect(Page.Canvas(), 0f, 0f, 300f, 300f, "View").Object.Add<ScrollView>();
        view.Content = Page.Rect(view, 0f, 0f, 300f, 900f, "Content");
        // With its pivot at the top, the content shrinks from below. Scrolled to the end, its top
        // is 600 units above that of the view, so at a height of 400 it would end 200 units above
        // the view and be invisible.
        view.Content.Pivot = Vector2.One;
        view.VerticalPosition = 0f;
        view.Content.SetHeight(400f);
        game.StepFrames(1);
        Assert.Equal(0f, view.VerticalPosition, 3);
        view.Content.SetHeight(100f);
        game.StepFrames(1);
        // Content that is shorter than the view is aligned with its top edge, which is 150 units
        // above the centre.
        Assert.Equal(150f, view.Content.OffsetMax.y, 3);
    }

    private static void Start() => new SceneObject("Input").Add<InterfaceInput>();

    private static void Click(SteppedGame game, Vector2 at)
    {
        game.Host.FakeInput.MoveMouse(at);
        // Press and release are in separate frames, so that the interface sees the button held in
        // between.
        game.Host.FakeInput.Press(MouseControl.LeftButton);
        game.StepFrames(1);
        game.Host.FakeInput.Release(MouseControl.LeftButton);
        game.StepFrames(1);
    }

    private static List<string> Listen(Component item) => item.Object.Add<Listener>().Diary;

    private sealed class Listener : Component, IPointerEnterListener, IPointerExitListener, IPointerClickListener
    {
        public List<string> Diary { get; } = [];
        public void OnPointerEnter(PointerEvent data) => Diary.Add("enter");
        public void OnPointerExit(PointerEvent data) => Diary.Add("exit");
        public void OnPointerClick(PointerEvent data) => Diary.Add($"click {data.Button}");
    }

    /// <summary>Component that a short tap highlights, like the launcher's tiles. It is only notified when the pointer enters it.</summary>
    private sealed class TapItem : Component, IPointerEnterListener
    {
        private float began;

        public bool IsHighlighted { get; private set; }

        public void OnPointerEnter(PointerEvent data)
        {
            // The first enter stores the time and the second one compares it, so 0.1 seconds
            // highlight the item and 0.3 do not.
            if (Touches.Get(0).Phase == TouchPhase.Began) began = Time.UnscaledNow;
            else if (Touches.Get(0).HasEnded && Time.UnscaledNow - began < 0.2f) IsHighlighted = true;
        }
    }
}
