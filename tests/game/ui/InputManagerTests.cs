/*
 * Checks how input from keys, mouse, gamepads and touch reaches the game through the static
 * InputManager. Each test feeds simulated devices through the host's FakeInput and steps frames,
 * because a press or a movement takes effect only when a frame is processed. The tests then read
 * velocity, actions, pointer state, the active kind of device, bindings or vibration. Several
 * record BindingSourceTypeChanged in a list, so that the order and number of switches can be
 * compared as well.
 */
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class InputManagerTests
{
    [Fact]
    public void Keys_and_gamepads_control_movement_and_actions()
    {
        using var game = new SteppedGame();
        var input = game.Host.FakeInput;
        InputManager.EnsureExistence();
        game.StepFrames(1);
        Assert.Equal((default, false), (InputManager.PrimaryVelocity, InputManager.PrimaryVelocityActive));

        input.Press(Key.W);
        input.Press(Key.D);
        input.Press(Key.Space);
        game.StepFrames(1);
        // Two keys together must not make the hero faster: each axis gets about 0.707, so the
        // length stays 1.
        Assert.Equal(1f, InputManager.PrimaryVelocity.Length, 5);
        Assert.True(InputManager.PrimaryVelocity is { x: > 0.7f, y: 0f, z: > 0.7f } && InputManager.GameAction.Dodge.WasPressed);
        // The keys are released so that the stick alone determines the next velocity.
        input.Release(Key.W);
        input.Release(Key.D);
        input.Release(Key.Space);

        var pad = input.Attach();
        game.StepFrames(1);
        input.Set(pad, DeviceControl.LeftStickY, -0.6f);
        input.Press(pad, DeviceControl.Action3);
        game.StepFrames(1);
        // A deflection of 0.6 has to arrive as 0.5, so the raw stick value isn't passed on
        // unchanged. Near absorbs the rounding error.
        Assert.Equal(new Vector3(0f, 0f, -0.5f), InputManager.PrimaryVelocity, new Near());
        Assert.True(InputManager.GameAction.Attack.WasPressed);

        // While a menu is open, the game's controls are disabled and the hero stands still.
        InputManager.DeactivateInputSet(InputSet.Game);
        // The stick and the button are still held here, so the zero velocity and the released
        // action result only from disabling the input set.
        Assert.Equal((default, false, InputManager.MenuInputSet),
            (InputManager.PrimaryVelocity, InputManager.GameAction.Attack.IsHeld, InputManager.InputSet));
    }

    [Fact]
    public void Mouse_pointer_is_visible_only_while_the_game_is_paused()
    {
        using var game = new SteppedGame();
        game.Build(static () => new SceneObject("Hero") { Tag = PlayerManager.PLAYER_TAG });
        InputManager.EnsureExistence();
        Assert.True(PlayerManager.PlayerExists);
        Assert.False(ShowsWhenMoved(10f));
        // Outside a pause, even setting the property directly must have no effect.
        InputManager.MouseActive = true;
        Assert.False(InputManager.MouseActive);
        TimeManager.Instance.PauseGame();
        Assert.True(ShowsWhenMoved(20f));
        TimeManager.Instance.UnPauseGame();
        Assert.False(ShowsWhenMoved(30f));

        // Each call needs a different target, as moving the mouse to where it already is would be
        // no movement.
        bool ShowsWhenMoved(float to)
        {
            game.Host.FakeInput.MoveMouse(new Vector2(to, to));
            game.StepFrames(2);
            return InputManager.MouseActive;
        }
    }

    [Fact]
    public void Game_switches_to_the_input_device_that_the_player_uses()
    {
        using var game = new SteppedGame();
        var input = game.Host.FakeInput;
        input.AddTouchScreen();
        game.StepFrames(1);
        var heard = new List<BindingSourceType>();
        InputManager.BindingSourceTypeChanged += heard.Add;
        Assert.Equal(BindingSourceType.Key, InputManager.LastBindingSourceType);

        // Attaching a gamepad is enough to switch to it, which explains the first Device in the
        // expected list. The key, the button and the touch then cause one switch each, and the
        // click none.
        var pad = input.Attach();
        game.StepFrames(1);
        Press(Key.W);
        input.Press(pad, DeviceControl.Action1);
        game.StepFrames(1);
        input.Release(pad, DeviceControl.Action1);
        input.Touch(1, new Vector2(10f, 10f));
        game.StepFrames(2);
        Assert.True(InputManager.TouchEnabled);
        input.EndTouch(1, new Vector2(10f, 10f));
        game.StepFrames(2);

        // A touch is also reported as a mouse click, so a click alone must not switch the input device.
        input.Press(MouseControl.LeftButton);
        game.StepFrames(1);
        input.Release(MouseControl.LeftButton);
        game.StepFrames(1);
        Assert.Equal([BindingSourceType.Device, BindingSourceType.Key, BindingSourceType.Device, BindingSourceType.Touch], heard);

        // Without a gamepad, a desktop computer must switch to the keyboard, not to touch controls.
        heard.Clear();
        input.Detach(pad);
        game.StepFrames(1);
        Assert.Equal([BindingSourceType.Key], heard);
        Assert.False(InputManager.TouchEnabled);

        void Press(Key key)
        {
            input.Press(key);
            game.StepFrames(1);
            input.Release(key);
            game.StepFrames(1);
        }
    }

    [Fact]
    public void Using_two_input_devices_at_once_causes_no_constant_switching()
    {
        using var game = new SteppedGame();
        var input = game.Host.FakeInput;
        input.AddTouchScreen();
        InputManager.EnsureExistence();
        game.StepFrames(1);
        var pad = input.Attach();
        game.StepFrames(1);
        Assert.Contains("Scene", AnalyticsManager.Info);
        var heard = new List<BindingSourceType>();
        InputManager.BindingSourceTypeChanged += heard.Add;
        // Nothing pressed from here on is released. Held input must not count as new use, so only
        // the four fresh presses may switch the device, however many frames pass in between.
        input.Press(Key.W);
        game.StepFrames(5);
        input.Press(pad, DeviceControl.DPadUp);
        game.StepFrames(20);
        input.Touch(1, new Vector2(10f, 10f));
        game.StepFrames(20);
        input.Press(Key.D);
        game.StepFrames(20);
        Assert.Equal([BindingSourceType.Key, BindingSourceType.Device, BindingSourceType.Touch, BindingSourceType.Key], heard);
    }

    [Fact]
    public void Damaged_key_binding_does_not_affect_the_others()
    {
        using var game = new SteppedGame();
        var (attack, option) = (InputManager.GameAction.Attack, SaveManager.Configuration.GameActionSet);
        attack.Add(new KeyBinding(Key.L));
        var stored = InputManager.GameAction.Save();
        // Restoring the defaults removes the added key, which proves that the next assertion
        // depends on the stored text.
        option.Value = "Defaults";
        Assert.DoesNotContain(new KeyBinding(Key.L), attack.Bindings);
        option.Value = stored;
        Assert.Contains(new KeyBinding(Key.L), attack.Bindings);
        var entries = game.Log.Count;
        // No key is called Bell, so this entry can't be read. The action must keep the L binding
        // it had before, and exactly one log entry must be added.
        option.Value = stored.Replace("Key L", "Key Bell", System.StringComparison.Ordinal);
        Assert.Contains(new KeyBinding(Key.L), attack.Bindings);
        Assert.Equal(entries + 1, game.Log.Count);
    }

    [Fact]
    public void Gamepads_vibrate_continuously_but_phones_only_once()
    {
        using var game = new SteppedGame();
        var input = game.Host.FakeInput;
        var pad = input.Attach();
        game.StepFrames(1);
        InputManager.EnsureExistence();
        input.Press(pad, DeviceControl.Action1);
        game.StepFrames(1);
        // Changing the level gives a short sample vibration on the gamepad, which was used last.
        // It must have ended 0.4 s later, without any phone pulse.
        SaveManager.Configuration.VibrationLevel.Value = 0.5f;
        game.StepFrames(2);
        Assert.InRange(input.Motors[pad].High, 0.15f, 0.25f);
        game.Step(0.4);
        Assert.Equal((0f, 0f), input.Motors[pad]);
        Assert.Empty(input.Pulses);

        input.Touch(1, new Vector2(10f, 10f));
        game.StepFrames(1);
        var pattern = Vibration.CreateVibration();
        (pattern.useMobileVibration, pattern.MobileVibrationType) = (true, HapticPulse.HeavyImpact);
        // The touch has made the phone the active device. A second start and a stop must add no
        // further pulse to the first.
        InputManager.Vibrate(pattern, 0.5f, PlayDirection.Forward);
        InputManager.Vibrate(pattern, 0.4f, PlayDirection.Forward);
        InputManager.Vibrate(pattern, 0.5f, PlayDirection.Stop);
        game.Step(0.6);
        Assert.Equal([HapticPulse.HeavyImpact], input.Pulses);
    }

    private sealed class Near : IEqualityComparer<Vector3>
    {
        public bool Equals(Vector3 a, Vector3 b) => (a - b).Length < 0.001f;
        /// <summary>
        /// Vectors that are nearly equal count as equal and must therefore share a hash code, which
        /// a value computed from the coordinates couldn't guarantee.
        /// </summary>
        public int GetHashCode(Vector3 vector) => 0;
    }
}
