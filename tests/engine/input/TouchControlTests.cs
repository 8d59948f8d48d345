using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class TouchControlTests
{
    [Fact]
    public void Touching_an_on_screen_button_does_not_also_count_as_a_mouse_click()
    {
        using var game = new SteppedGame();
        var play = new Play();
        play.Use.AddDefault(MouseControl.LeftButton);
        var (_, button, _) = BuildControls(game);
        var input = game.Host.FakeInput;

        // The button's position: 20 % of the screen's height (720 pixels) from the lower right corner of 1280 × 720 pixels.
        input.Touch(1, new Vector2(1136f, 144f));
        game.StepFrames(1);
        Assert.True(play.Attack.WasPressed);
        Assert.Equal(BindingSourceType.Touch, play.LastInputType);
        Assert.True(button.IsPressed);
        Assert.True(Touches.IsTaken(1));
        Assert.False(play.Use.IsHeld);

        input.EndTouch(1, new Vector2(1136f, 144f));
        game.StepFrames(1);
        Assert.True(play.Attack.WasReleased);
        Assert.False(button.IsPressed);
    }

    [Fact]
    public void On_screen_button_keeps_its_function_when_the_player_changes_the_gamepad_buttons()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var (_, button, _) = BuildControls(game);
        var binding = new DeviceBinding(button.Target);
        play.Attack.Remove(binding);
        play.Use.Add(binding);
        game.Host.FakeInput.Touch(1, new Vector2(1136f, 144f));
        game.StepFrames(1);
        Assert.True(play.Attack.WasPressed);
        Assert.False(play.Use.WasPressed);
    }

    [Fact]
    public void Touch_outside_the_on_screen_controls_acts_as_the_mouse()
    {
        using var game = new SteppedGame();
        var play = new Play();
        play.Use.AddDefault(MouseControl.LeftButton);
        BuildControls(game);
        var input = game.Host.FakeInput;
        var level = new Vector2(900f, 600f);

        // The first touch holds the stick.
        input.Touch(1, new Vector2(200f, 300f));
        game.StepFrames(1);
        input.Touch(2, level);
        game.StepFrames(1);
        Assert.True(play.Use.WasPressed);
        Assert.Equal(level, Mouse.Position);

        // In the same frame, one touch ends and another one starts on a button.
        input.EndTouch(2, level);
        input.Touch(3, new Vector2(1136f, 144f));
        game.StepFrames(1);
        Assert.True(play.Attack.WasPressed);
        Assert.False(play.Use.IsHeld || play.Use.WasPressed);
    }

    [Fact]
    public void On_screen_stick_keeps_its_direction_when_the_window_is_resized()
    {
        using var game = new SteppedGame();
        var play = new Play();
        BuildControls(game);
        var input = game.Host.FakeInput;
        input.Touch(1, new Vector2(200f, 300f));
        game.StepFrames(1);
        input.MoveTouch(1, new Vector2(227f, 300f));
        game.StepFrames(1);
        var steered = play.Movement.Value;
        Assert.InRange(steered.x, 0.3f, 0.5f);
        Display.SetResolution(2560, 1440, fullScreen: false);
        game.StepFrames(2);
        Assert.Equal(steered, play.Movement.Value);
        input.MoveTouch(1, new Vector2(454f, 600f));
        game.StepFrames(2);
        Assert.Equal(steered.x, play.Movement.Value.x, 3);
    }

    [Fact]
    public void On_screen_stick_follows_the_finger()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var (manager, _, stick) = BuildControls(game);
        var input = game.Host.FakeInput;

        input.Touch(1, new Vector2(200f, 300f));
        game.StepFrames(1);
        Assert.Equal(Vector2.Zero, play.Movement.Value);
        input.MoveTouch(1, new Vector2(200f, 354f));
        game.StepFrames(1);
        Assert.Equal(new Vector2(0f, 1f), play.Movement.Value);

        manager.ControlsEnabled = false;
        Assert.Null(stick.CurrentTouch);
        Assert.False(stick.Ring.IsBuilt);
        game.StepFrames(1);
        Assert.Equal(0f, InputDevices.All[^1].Value(DeviceControl.LeftStickUp));
        Assert.Equal(Vector2.Zero, play.Movement.Value);

        // If the controls are only hidden for a short scene, a thumb still on the screen must control the stick again.
        manager.ControlsEnabled = true;
        game.StepFrames(2);
        Assert.NotNull(stick.CurrentTouch);
        Assert.True(stick.Ring.IsBuilt);
        Assert.NotEqual(Vector2.Zero, play.Movement.Value);
    }

    [Fact]
    public void On_screen_stick_does_not_get_stuck_when_a_menu_opens()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var (manager, _, stick) = BuildControls(game);
        var input = game.Host.FakeInput;
        input.Touch(1, new Vector2(200f, 300f));
        game.StepFrames(1);

        // The touch ends while a menu is open.
        manager.ControlsEnabled = false;
        input.EndTouch(1, new Vector2(200f, 300f));
        game.StepFrames(2);
        manager.ControlsEnabled = true;
        input.Touch(1, new Vector2(900f, 600f));
        game.StepFrames(3);
        Assert.Null(stick.CurrentTouch);
        Assert.Equal(Vector2.Zero, play.Movement.Value);
    }

    [Fact]
    public void On_screen_buttons_stay_in_their_corner_when_the_resolution_changes()
    {
        using var game = new SteppedGame();
        var (_, button, _) = BuildControls(game);
        Assert.Equal(new Vector2(1136f, 144f), button.ScreenPosition);
        Display.SetResolution(2400, 1080, fullScreen: false);
        game.StepFrames(2);
        Assert.Equal(new Vector2(2184f, 216f), button.ScreenPosition);
        Assert.Equal(new Vector3(2184f, 216f, 0f), button.Button.Image!.Transform.Position);
        Assert.Equal(162f, button.Button.Image.Area.Rect.width * button.Button.Image.Transform.WorldScale.x, 1e-2f);
        button.Anchor = ScreenAnchor.TopLeft;
        button.Offset = new Vector2(10f, -10f);
        game.StepFrames(1);
        Assert.Equal(new Vector2(108f, 972f), button.ScreenPosition);
    }

    [Fact]
    public void Exception_in_an_on_screen_control_does_not_affect_other_controls()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var (manager, _, _) = BuildControls(game);
        Below(manager, "Broken").Add<BrokenControl>();
        game.Host.FakeInput.Touch(1, new Vector2(1136f, 144f));
        game.StepFrames(1);
        Assert.True(play.Attack.WasPressed);
        Assert.Contains(game.Log, static entry => entry.Message.Contains("This is a test exception."));
    }

    [Fact]
    public void On_screen_stick_can_act_as_a_directional_pad()
    {
        using var game = new SteppedGame();
        var (_, _, stick) = BuildControls(game);
        stick.Target = TouchStickTarget.DPad;
        game.Host.FakeInput.Touch(1, new Vector2(200f, 300f));
        game.StepFrames(1);
        game.Host.FakeInput.MoveTouch(1, new Vector2(173f, 300f));
        game.StepFrames(1);
        Assert.Equal(new Vector2(-0.5f, 0f), InputDevices.All[^1].DPad);
    }

    [Fact]
    public void On_screen_controls_are_not_covered_by_a_display_notch()
    {
        using var game = new SteppedGame(new NotchedWindow());
        Assert.Equal(new Rect(50f, 0f, 950f, 500f), Display.SafeArea);
        var offset = new Vector2(10f, 10f);
        Assert.Equal(new Vector2(20f, 10f), TouchControl.SafeAreaOffset(offset, ScreenUnit.Percent, ScreenAnchor.BottomLeft));
        Assert.Equal(offset, TouchControl.SafeAreaOffset(offset, ScreenUnit.Percent, ScreenAnchor.BottomRight));
        Assert.Equal(offset, TouchControl.SafeAreaOffset(offset, ScreenUnit.Pixels, ScreenAnchor.BottomLeft));
    }

    private static (TouchManager Manager, TouchButtonControl Button, TouchStickControl Stick) BuildControls(SteppedGame game)
    {
        var manager = new SceneObject("Touch", typeof(RectTransform)).Add<TouchManager>();
        var stick = Below(manager, "Stick").Add<TouchStickControl>();
        (stick.Anchor, stick.Offset) = (ScreenAnchor.BottomLeft, new Vector2(20f, 20f));
        var button = Below(manager, "Attack").Add<TouchButtonControl>();
        (button.Anchor, button.Offset, button.Target) = (ScreenAnchor.BottomRight, new Vector2(-20f, 20f), DeviceControl.Action3);
        game.StepFrames(1);
        return (manager, button, stick);
    }

    private static SceneObject Below(Component parent, string name)
    {
        var child = new SceneObject(name, typeof(RectTransform));
        child.Transform.SetParent(parent.Transform, keepWorldPlacement: false);
        return child;
    }

    private sealed class BrokenControl : TouchButtonControl
    {
        public override void SubmitControlState(ulong updateTick, float deltaTime) =>
            throw new System.InvalidOperationException("This is a test exception.");
        public override void TouchBegan(Touch touch) => throw new System.InvalidOperationException("This is a test exception.");
    }

    /// <summary>A window with a camera notch on the left side. Nothing is drawn in it.</summary>
    private sealed class NotchedWindow : GameWindow
    {
        public override Vector2Int Size => new(1000, 500);
        public override Rect SafeArea => new(50f, 0f, 950f, 500f);

        public override nint FindFunction(string name) => 0;

        public override void Present()
        {
        }
    }
}
