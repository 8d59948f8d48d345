/*
 * Checks the way from raw device events to what a game reads: actions, axes, pointer, touches,
 * vibration and cursor. Tests feed events to the host's FakeInput, and StepFrames then turns them
 * into a state that holds for one frame, so the order of events and steps matters throughout.
 * Actions come from Play, whose default keys and gamepad controls the tests rely on. Output goes
 * the other way and is read back from FakeInput, such as the motor strengths of a gamepad.
 */
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class InputActionTests
{
    [Fact]
    public void Button_press_is_reported_only_during_a_single_frame()
    {
        using var game = new SteppedGame();
        var watcher = new SceneObject("Watcher").Add<Watcher>();
        game.StepFrames(2);
        watcher.Seen.Clear();
        game.Host.FakeInput.Press(Key.Space);
        // A frame of 2/60 s runs two physics steps before OnFrame, which shows whether steps and
        // frame agree about the press.
        game.StepFrames(1, 2.0 / 60.0);
        game.StepFrames(1, 2.0 / 60.0);
        // The press is seen by both steps and the frame, and by nothing in the second frame,
        // although the key is still held.
        Assert.Equal(["step True", "step True", "frame True", "step False", "step False", "frame False"], watcher.Seen);
        Assert.True(watcher.Play.Use.IsHeld);
    }

    [Fact]
    public void Key_tapped_between_two_frames_is_not_missed()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var input = game.Host.FakeInput;
        input.Press(Key.Space);
        // The key is up again before any frame has looked at it. The press is shown in the first
        // frame and the release is put off to the second, so each of them can be seen.
        input.Release(Key.Space);
        game.StepFrames(1);
        Assert.True(play.Use is { WasPressed: true, IsHeld: true, WasReleased: false });
        game.StepFrames(1);
        Assert.True(play.Use is { WasPressed: false, IsHeld: false, WasReleased: true });
        game.StepFrames(1);
        Assert.False(play.Use.WasReleased);
    }

    [Fact]
    public void Button_press_that_closes_a_menu_triggers_nothing_in_the_game()
    {
        using var game = new SteppedGame();
        // Both sets have the same keys. Only the menu is enabled when Space goes down, as if it
        // lay over the game.
        Play menu = new(), play = new() { IsEnabled = false };
        game.Host.FakeInput.Press(Key.Space);
        game.StepFrames(1);

        menu.IsEnabled = false;
        Assert.False(menu.Use.WasPressed);
        // Disabling only hides the state: within the same frame, the press is visible again once
        // the set is enabled.
        menu.IsEnabled = true;
        Assert.True(menu.Use.WasPressed);

        menu.IsEnabled = false;
        // Space is still held and was pressed in this very frame, but a set that was disabled at
        // that time must not report it, neither now nor in the next frame.
        play.IsEnabled = true;
        Assert.False(play.Use.WasPressed);
        game.StepFrames(1);
        Assert.False(play.Use.WasPressed);
    }

    [Fact]
    public void Holding_two_keys_of_the_same_action_counts_as_one_press()
    {
        using var game = new SteppedGame();
        var play = new Play();
        game.Host.FakeInput.Press(Key.W);
        game.StepFrames(2);
        game.Host.FakeInput.Press(Key.UpArrow);
        game.StepFrames(1);
        // W already holds the action, so the second key adds no new press.
        Assert.False(play.Up.WasPressed);
        game.Host.FakeInput.Release(Key.W);
        game.StepFrames(1);
        // UpArrow still holds the action, so letting go of W is not a release.
        Assert.True(play.Up is { IsHeld: true, WasReleased: false });
    }

    [Fact]
    public void Disconnecting_a_gamepad_releases_its_held_buttons()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var input = game.Host.FakeInput;
        var pad = input.Attach();
        // These small values imitate a pad at rest. They must not move anything or make the pad
        // the active device.
        input.Set(pad, DeviceControl.LeftStickX, 0.1f);
        input.Set(pad, DeviceControl.LeftStickY, 0.1f);
        input.Set(pad, DeviceControl.LeftTrigger, 0.05f);
        game.StepFrames(1);
        var device = InputDevices.All[0];
        Assert.Equal(Vector2.Zero, play.Movement.Value);
        Assert.False(device.DirectionChanged || device.AnyButtonWentDown);
        Assert.Null(InputDevices.Active);

        input.Set(pad, DeviceControl.LeftStickX, 0.6f);
        input.Press(pad, DeviceControl.Action1);
        game.StepFrames(1);
        // The y axis still has its 0.1 from before. The raw 0.6 arrives as about 0.5, because
        // small deflections are cut off and the rest is rescaled.
        Assert.InRange(play.Movement.Value.x, 0.49f, 0.52f);
        Assert.Same(device, InputDevices.Active);
        Assert.True(device.DirectionChanged && device.AnyButtonWentDown);
        device.Vibrate(0.5f, 1f);
        Assert.Equal((0.5f, 1f), input.Motors[pad]);

        input.Detach(pad);
        // The detached pad sends no release of its own, so this frame has to produce it, clear the
        // movement and stop the motors. The device object kept by the test stays readable and
        // reports that it is no longer attached.
        game.StepFrames(1);
        Assert.Equal(Vector2.Zero, play.Movement.Value);
        Assert.True(play.Use is { IsHeld: false, WasReleased: true });
        Assert.Equal((0f, 0f), input.Motors[pad]);
        Assert.False(device.IsAttached);
        Assert.Null(InputDevices.Active);
    }

    [Fact]
    public void Held_buttons_are_released_when_the_window_loses_focus()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var input = game.Host.FakeInput;
        var pad = input.Attach();
        input.Press(Key.W);
        input.Set(pad, DeviceControl.LeftStickX, 1f);
        game.StepFrames(1);
        InputDevices.All[0].Vibrate(1f, 1f);

        input.LoseFocus();
        game.StepFrames(1);
        // W was not released by the fake keyboard; losing focus alone ends the hold and reports a
        // release.
        Assert.True(play.Up is { IsHeld: false, WasReleased: true, WasPressed: false });
        Assert.Equal((0f, 0f), input.Motors[pad]);
        // Without focus a new request for vibration has no effect either.
        InputDevices.All[0].Vibrate(1f, 1f);
        Assert.Equal((0f, 0f), input.Motors[pad]);

        // Keys that are pressed while the player returns to the window must not reach the game.
        input.GainFocus();
        input.Press(Key.Space);
        game.StepFrames(1);
        // The stick was already pushed over before focus was lost. A small change while it stays
        // there must not count as a new press.
        input.Set(pad, DeviceControl.LeftStickX, 0.99f);
        game.StepFrames(1);
        Assert.False(play.Up.IsHeld || play.Up.WasPressed || play.Use.IsHeld || play.Use.WasPressed || play.Right.WasPressed);

        input.Release(Key.W);
        input.Release(Key.Space);
        input.Press(Key.W);
        // A control counts again only after it has been let go: W is released and pressed anew,
        // and the stick needs one frame at rest before it is pushed in the next.
        input.Set(pad, DeviceControl.LeftStickX, 0f);
        game.StepFrames(1);
        Assert.True(play.Up.WasPressed);
        input.Set(pad, DeviceControl.LeftStickX, 1f);
        game.StepFrames(1);
        Assert.True(play.Right.WasPressed);
    }

    [Fact]
    public void Gamepad_trigger_held_unsteadily_at_its_midpoint_counts_as_one_press()
    {
        using var game = new SteppedGame();
        var play = new Play();
        play.Attack.AddDefault(DeviceControl.RightTrigger);
        var input = game.Host.FakeInput;
        var pad = input.Attach();
        var presses = 0;
        for (var frame = 0; frame < 20; frame++)
        {
            // The value swings around one half. 0.51 in frame 0 starts the press, and 0.48 is not
            // low enough to end it, so 20 frames give one press; only 0.3 further down releases
            // it.
            input.Set(pad, DeviceControl.RightTrigger, frame % 2 == 0 ? 0.51f : 0.48f);
            game.StepFrames(1);
            if (play.Attack.WasPressed) presses++;
            Assert.True(play.Attack.IsHeld);
        }

        input.Set(pad, DeviceControl.RightTrigger, 0.3f);
        game.StepFrames(1);
        Assert.Equal((1, false, true), (presses, play.Attack.IsHeld, play.Attack.WasReleased));
    }

    [Fact]
    public void Known_gamepads_are_listed_before_unknown_gamepads()
    {
        using var game = new SteppedGame();
        var diary = new List<string>();
        InputDevices.Attached += device => diary.Add("+" + device.Name);
        InputDevices.Detached += device => diary.Add("-" + device.Name);
        var input = game.Host.FakeInput;
        input.AddTouchScreen();
        // The unknown pad is attached before the known ones, so attachment order alone cannot
        // produce the expected list.
        input.Attach("odd", known: false);
        var first = input.Attach("one");
        input.Attach("two", DeviceFamily.PlayStation4);
        game.StepFrames(1);
        Assert.Equal(["one", "two", "odd", "Touch screen"], Names());
        input.Detach(first);
        game.StepFrames(1);
        input.Attach("one");
        game.StepFrames(1);
        // A pad that comes back is placed after the known ones already there, not in its old
        // position.
        Assert.Equal(["two", "one", "odd", "Touch screen"], Names());
        // The events follow the order of attachment, unlike the list, which is sorted with known
        // pads first and the touch screen last.
        Assert.Equal(["+Touch screen", "+odd", "+one", "+two", "-one", "+one"], diary);
        // The first device is now "two", a PlayStation 4 pad, whose label for Action1 is Cross.
        Assert.Equal("Cross", InputDevices.All[0].NameOf(DeviceControl.Action1));

        static IEnumerable<string> Names()
        {
            foreach (var device in InputDevices.All) yield return device.Name;
        }
    }

    [Fact]
    public void Only_the_gamepad_in_use_vibrates()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var input = game.Host.FakeInput;
        long one = input.Attach(), two = input.Attach();
        // Both pads push the same action in one frame. The stronger value wins and makes its pad
        // the active one, although the other was attached first.
        input.Set(one, DeviceControl.LeftStickX, 0.4f);
        input.Set(two, DeviceControl.LeftStickX, 1f);
        game.StepFrames(1);
        Assert.Equal(1f, play.Right.Value);
        InputDevices.Active!.Vibrate(1f, 0f);
        Assert.Equal((0f, 0f), input.Motors[one]);
        Assert.Equal((1f, 0f), input.Motors[two]);
    }

    [Fact]
    public void Input_axis_responds_to_both_keyboard_and_gamepad()
    {
        using var game = new SteppedGame();
        var input = game.Host.FakeInput;
        var pad = input.Attach();
        input.Press(Key.LeftArrow);
        input.Press(pad, DeviceControl.DPadUp);
        input.TurnWheel(-2f);
        game.StepFrames(1);
        // The arrow key and the pad's button feed different axes in the same frame. Two notches of
        // the wheel down give -0.2, which is 0.1 per notch.
        Assert.Equal((-1f, 1f, -0.2f), (InputAxes.Get("Horizontal"), InputAxes.Get("Vertical"), InputAxes.Get("Mouse ScrollWheel")));
        input.Press(Key.D);
        game.StepFrames(1);
        // Left and right held together cancel out to 0. The wheel also reads 0, since its value is
        // movement within one frame and not a position.
        Assert.Equal((0f, 0f), (InputAxes.Get("Horizontal"), InputAxes.Get("Mouse ScrollWheel")));
    }

    [Fact]
    public void Constant_vibration_is_not_sent_to_the_gamepad_in_every_frame()
    {
        using var game = new SteppedGame();
        game.Host.FakeInput.Attach();
        game.StepFrames(1);
        for (var frame = 0; frame < 50; frame++)
        {
            InputDevices.All[0].Vibrate(0.5f, 0.5f);
            game.StepFrames(1);
        }

        // 50 equal requests lead to one order, because the strength has not changed.
        Assert.Equal(1, game.Host.FakeInput.MotorOrders);
        // Half a second without a new request leads to exactly one more order.
        game.Step(0.5);
        Assert.Equal(2, game.Host.FakeInput.MotorOrders);
    }

    [Fact]
    public void First_touch_on_the_screen_also_acts_as_the_mouse()
    {
        using var game = new SteppedGame();
        var input = game.Host.FakeInput;
        input.Touch(7, new Vector2(100f, 50f));
        // The finger is lifted before the first frame, so the beginning and the end are spread
        // over two frames, like a quickly tapped key.
        input.EndTouch(7, new Vector2(100f, 50f));
        game.StepFrames(1);
        Assert.Equal(new Touch(7, TouchPhase.Began, new Vector2(100f, 50f), default), Touches.Get(0));
        Assert.True(Mouse.WentDown(MouseControl.LeftButton));
        Assert.Equal(new Vector2(100f, 50f), Mouse.Position);
        // The pointer jumps to the place of the touch, but a jump caused by a new touch is not
        // reported as movement.
        Assert.False(Mouse.HasMoved);
        game.StepFrames(1);
        Assert.Equal(TouchPhase.Ended, Touches.Get(0).Phase);
        Assert.False(Mouse.IsHeld(MouseControl.LeftButton));
        game.StepFrames(1);
        // An ended touch stays in the list for one frame, so its last phase can be read, and is
        // then removed.
        Assert.Equal(0, Touches.Count);

        input.Touch(8, new Vector2(10f, 10f));
        game.StepFrames(1);
        input.MoveTouch(8, new Vector2(13f, 10f));
        input.MoveTouch(8, new Vector2(15f, 14f));
        game.StepFrames(1);
        // Both moves fall into one frame and are merged: the change runs from (10, 10) to (15,
        // 14), which is (5, 4).
        Assert.Equal(new Touch(8, TouchPhase.Moved, new Vector2(15f, 14f), new Vector2(5f, 4f)), Touches.Get(0));
        game.StepFrames(1);
        Assert.Equal(new Touch(8, TouchPhase.Stationary, new Vector2(15f, 14f), default), Touches.Get(0));
    }

    [Fact]
    public void Finger_lifted_and_put_back_within_one_frame_starts_a_new_touch()
    {
        using var game = new SteppedGame();
        var input = game.Host.FakeInput;
        var at = new Vector2(10f, 10f);
        input.Touch(1, at);
        game.StepFrames(1);
        // Marks touch 1 as taken. The new touch below has the same id and must not inherit this
        // mark.
        Touches.Take(1);
        input.EndTouch(1, at);
        input.Touch(1, at);
        input.EndTouch(1, at);
        // The three waiting events need three frames: first the old touch ends, then the new one
        // begins, then it ends too. Merging them would hide the second touch.
        game.StepFrames(1);
        Assert.Equal(TouchPhase.Ended, Assert.Single(Touches.All).Phase);
        game.StepFrames(1);
        Assert.Equal(TouchPhase.Began, Assert.Single(Touches.All).Phase);
        Assert.False(Touches.IsTaken(1));
        game.StepFrames(1);
        Assert.Equal(TouchPhase.Ended, Assert.Single(Touches.All).Phase);
        game.StepFrames(1);
        Assert.Equal(0, Touches.Count);
    }

    [Fact]
    public void Cursor_can_be_hidden_and_confined_to_the_window()
    {
        using var game = new SteppedGame();
        Cursor.IsVisible = false;
        Cursor.IsConfined = true;
        Haptics.Pulse(HapticPulse.HeavyImpact);
        Haptics.Pulse(HapticPulse.None);
        // No frame is stepped here, so the cursor settings must reach the host as soon as they are
        // made.
        Assert.True(game.Host.FakeInput is { CursorIsVisible: false, CursorIsConfined: true });
        // HapticPulse.None is dropped and not passed on as a pulse.
        Assert.Equal([HapticPulse.HeavyImpact], game.Host.FakeInput.Pulses);
    }

    /// <summary>
    /// Notes whether Use counts as pressed in each physics step and in each frame, in the order of
    /// the calls, so the two kinds of callback can be compared.
    /// </summary>
    private sealed class Watcher : Component
    {
        public Play Play { get; } = new();
        public List<string> Seen { get; } = [];
        protected internal override void OnPhysicsStep() => Seen.Add($"step {Play.Use.WasPressed}");
        protected internal override void OnFrame() => Seen.Add($"frame {Play.Use.WasPressed}");
    }
}
