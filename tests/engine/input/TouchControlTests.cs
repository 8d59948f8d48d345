using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class TouchControlTests
{
    [Fact]
    public void A_button_under_a_finger_works_its_action_and_takes_the_finger_from_the_level()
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
    public void The_oldest_touch_outside_the_controls_is_the_pointer()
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
    public void A_resting_thumb_steers_as_before_when_the_window_changes_its_size()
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
    public void A_stick_follows_the_finger_and_a_torn_down_one_lets_go()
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
    public void A_new_touch_with_a_reused_identifier_does_not_hold_the_stick()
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
    public void Controls_keep_their_corner_when_the_screen_changes()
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
    public void A_control_that_fails_leaves_the_others_working()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var (manager, _, _) = BuildControls(game);
        Below(manager, "Broken").Add<BrokenControl>();
        game.Host.FakeInput.Touch(1, new Vector2(1136f, 144f));
        game.StepFrames(1);
        Assert.True(play.Attack.WasPressed);
        Assert.Contains(game.Log, static entry => entry.Message.Contains("out of order"));
    }

    [Fact]
    public void A_stick_can_be_a_d_pad()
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
    public void A_notch_pushes_the_controls_on_its_side_inwards()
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
            throw new System.InvalidOperationException("out of order");
        public override void TouchBegan(Touch touch) => throw new System.InvalidOperationException("out of order");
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
