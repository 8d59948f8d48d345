/*
 * Checks how keys and the gamepad stick move the selection, click buttons and change sliders.
 * Tests that need input first create MenuActions on an InterfaceInput, through Start or directly,
 * because that supplies the move, submit and cancel actions. They then select an element, feed the
 * fake input and step frames so that the interface reacts. Press covers a short key stroke, while
 * tests of held controls set the input themselves.
 */
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class MenuInputTests
{
    [Fact]
    public void Direction_key_selects_the_nearest_button_in_that_direction()
    {
        using var game = new SteppedGame();
        Start();
        var canvas = Page.Canvas();
        var top = Page.Button(canvas, 0f, 200f, "Top");
        var aside = Page.Button(canvas, 400f, 100f, "Aside");
        var middle = Page.Button(canvas, 0f, 0f, "Middle");
        var bottom = Page.Button(canvas, 0f, -200f, "Bottom");
        var clicked = new List<string>();
        foreach (var button in new[] { top, aside, middle, bottom }) button.Clicked += () => clicked.Add(button.Name);
        game.StepFrames(1);

        top.Select();
        Press(game, Key.DownArrow);
        // Aside is closer in height but 400 units to the side, so the button straight below wins.
        Assert.True(middle.IsSelected);
        bottom.Interactable = false;
        Press(game, Key.DownArrow);
        // The only button further down is not interactable, so the selection stays.
        Assert.True(middle.IsSelected);
        Press(game, Key.RightArrow);
        Assert.True(aside.IsSelected);
        Press(game, Key.Return);
        Assert.Equal(["Aside"], clicked);
    }

    [Fact]
    public void Buttons_of_a_disabled_canvas_cannot_be_clicked()
    {
        using var game = new SteppedGame();
        Start();
        Canvas shown = Page.Canvas(), hidden = Page.Canvas();
        Button here = Page.Button(shown, 0f, 200f), there = Page.Button(hidden, 0f, 0f);
        var clicks = 0;
        there.Clicked += () => clicks++;
        hidden.Enabled = false;
        game.StepFrames(1);
        here.Select();
        Press(game, Key.DownArrow);
        Assert.True(here.IsSelected);
        // Selecting in code skips the search by direction, so the submit key is tested by itself.
        there.Select();
        Press(game, Key.Return);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void Button_click_runs_stored_method_calls_before_event_handlers()
    {
        using var game = new SteppedGame();
        var canvas = Page.Canvas();
        Button button = Page.Button(canvas, 0f, 0f), other = Page.Button(canvas, 0f, 100f);
        var order = new List<string>();
        button.Clicked += () => order.Add($"first, other {other.Interactable}");
        button.Clicked += () => order.Add("second");
        // Makes a click set other.Interactable to false. It is added last but has to run first, so
        // the first handler already sees False.
        button.Wired.Add(other, nameof(Button.Interactable), false);
        button.Click();
        button.Interactable = false;
        button.Click();
        // The second click adds nothing, because the button is no longer interactable.
        Assert.Equal(["first, other False", "second"], order);
    }

    [Fact]
    public void Direction_keys_change_the_value_of_the_selected_slider()
    {
        using var game = new SteppedGame();
        Start();
        var canvas = Page.Canvas();
        var above = Page.Button(canvas, 0f, 200f, "Above");
        var slider = Page.Rect(canvas, 0f, 0f, 200f, 40f, "Slider").Object.Add<Slider>();
        var beside = Page.Button(canvas, -400f, 0f, "Beside");
        (slider.Max, slider.Value) = (20f, 10f);
        var changes = new List<float>();
        slider.ValueChanged += changes.Add;
        game.StepFrames(1);

        slider.Select();
        Press(game, Key.LeftArrow);
        // One key stroke moves the slider by a tenth of its range, 10 - 20 / 10 = 8. The slider
        // uses the key itself, so Beside is not selected.
        Assert.Equal([8f], changes);
        Assert.True(slider.IsSelected);

        // The first listener changes the slider's value again. All listeners must receive the final value.
        var later = 0f;
        slider.ValueChanged += value => slider.Value = value > 10f ? 20f : 0f;
        slider.ValueChanged += value => later = value;
        // 13 makes the added listener set 20 during the notification. Within the nested call it
        // sets 20 again, which must raise nothing or the calls would not end, and later must not
        // fall back to 13.
        slider.Value = 13f;
        Assert.Equal((20f, 20f, 20f), (slider.Value, later, changes[^1]));

        var neighbours = slider.Neighbours;
        neighbours.isExplicit = true;
        slider.Neighbours = neighbours;
        Press(game, Key.UpArrow);
        // Explicit neighbours replace the search, and none is set for up, so the button above is
        // ignored.
        Assert.True(slider.IsSelected);
        neighbours.up = above;
        slider.Neighbours = neighbours;
        Press(game, Key.UpArrow);
        Assert.True(above.IsSelected);
        Assert.False(beside.IsSelected);
    }

    [Fact]
    public void Held_direction_key_repeats_after_half_a_second()
    {
        using var game = new SteppedGame();
        Start();
        var slider = Page.Rect(Page.Canvas(), 0f, 0f, 200f, 40f).Object.Add<Slider>();
        slider.Max = 10f;
        slider.Select();
        // Stops scaled time, so the repeats have to run on unscaled time.
        Time.Scale = 0f;

        game.Host.FakeInput.Press(Key.RightArrow);
        game.Step(0.45);
        Assert.Equal(1f, slider.Value);
        game.Step(0.1);
        Assert.Equal(2f, slider.Value);
        game.Step(0.2);
        // The first step comes with the press and the second after half a second. Two more follow
        // between 0.55 and 0.75 seconds, which fits one about every 0.1 seconds.
        Assert.Equal(4f, slider.Value);
        game.Host.FakeInput.Release(Key.RightArrow);
        game.Step(1.0);
        Assert.Equal(4f, slider.Value);
    }

    [Fact]
    public void Holding_the_gamepad_stick_diagonally_moves_the_menu_selection_only_once()
    {
        using var game = new SteppedGame();
        var menu = new MenuActions(new SceneObject("Input").Add<InterfaceInput>()) { IsEnabled = false };
        var canvas = Page.Canvas();
        var middle = Page.Button(canvas, 0f, 0f, "Middle");
        Button above = Page.Button(canvas, 0f, 100f, "Above"), beside = Page.Button(canvas, 300f, 0f, "Beside");
        Page.Button(canvas, 300f, 100f, "Corner");
        middle.Select();
        var input = game.Host.FakeInput;
        var pad = input.Attach();
        input.Set(pad, DeviceControl.LeftStickY, 0.9f);
        game.StepFrames(2);
        // The stick is already held up when the actions are switched on, and that must not count
        // as a new push.
        menu.IsEnabled = true;
        game.StepFrames(5);
        Assert.True(middle.IsSelected);

        input.Set(pad, DeviceControl.LeftStickY, 0f);
        game.StepFrames(1);
        for (var frame = 0; frame < 20; frame++)
        {
            // Simulates an unsteady thumb between two directions.
            input.Set(pad, DeviceControl.LeftStickX, frame % 2 == 0 ? 0.72f : 0.68f);
            input.Set(pad, DeviceControl.LeftStickY, frame % 2 == 0 ? 0.68f : 0.72f);
            game.StepFrames(1);
        }

        // The first frame leans right, 0.72 against 0.68, and selects Beside. When up takes the
        // lead afterwards, the selection must move neither to Above nor on to Corner.
        Assert.True(beside.IsSelected && !above.IsSelected);
    }

    private static void Start() => _ = new MenuActions(new SceneObject("Input").Add<InterfaceInput>());

    private static void Press(SteppedGame game, Key key)
    {
        game.Host.FakeInput.Press(key);
        // One frame sees the key down and the next sees it up; without the second, the following
        // Press could pass for a held key.
        game.StepFrames(1);
        game.Host.FakeInput.Release(key);
        game.StepFrames(1);
    }
}
