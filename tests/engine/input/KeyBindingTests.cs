using System.Collections.Generic;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class KeyBindingTests
{
    [Fact]
    public void New_key_triggers_no_other_action_while_it_is_being_bound()
    {
        using var game = new SteppedGame();
        Play play = new(), menu = new();
        menu.Use.AddDefault(Key.K);
        var diary = Watch(play.Attack);
        var input = game.Host.FakeInput;

        input.Press(Key.Space);
        game.StepFrames(1);
        Assert.True(menu.Use.WasPressed);
        play.Attack.Listen();
        game.StepFrames(2);
        input.Release(Key.Space);
        input.Press(Key.K);
        game.StepFrames(1);
        Assert.Equal(["found K", "added K"], diary);
        Assert.Equal(["Action3", "Control", "K"], play.Attack.Bindings.Select(static binding => binding.Name));
        Assert.False(menu.Use.WasPressed || menu.Use.IsHeld || play.Attack.IsHeld);
        play.Attack.StopListening();
        input.Release(Key.K);
        game.StepFrames(1);
        Assert.False(menu.Use.WasReleased);
        input.Press(Key.K);
        game.StepFrames(1);
        Assert.True(play.Attack.WasPressed && menu.Use.WasPressed);
    }

    [Fact]
    public void Binding_a_mouse_button_by_clicking_does_not_click_the_menu()
    {
        using var game = new SteppedGame();
        new SceneObject("Input").Add<InterfaceInput>();
        var play = new Play();
        play.Attack.ListenOptions.IncludeMouseButtons = true;
        play.Attack.ListenOptions.OnBindingAdded = static (action, _) => action.StopListening();
        Page.Button(Page.Canvas(), 0f, 0f).Clicked += play.Attack.Listen;
        game.Host.FakeInput.MoveMouse(new Vector2(640f, 360f));
        for (var click = 0; click < 2; click++)
        {
            game.Host.FakeInput.Press(MouseControl.LeftButton);
            game.StepFrames(2);
            game.Host.FakeInput.Release(MouseControl.LeftButton);
            game.StepFrames(2);
            Assert.Equal(click == 0, play.Attack.IsListening);
        }

        Assert.Contains(new MouseBinding(MouseControl.LeftButton), play.Attack.Bindings);
    }

    [Fact]
    public void New_gamepad_button_triggers_no_other_action_while_it_is_being_bound()
    {
        using var game = new SteppedGame();
        var (play, menu) = (new Play(), new Play());
        var input = game.Host.FakeInput;
        long first = input.Attach(), second = input.Attach();
        game.StepFrames(1);
        play.Attack.ListenOptions.AllowDuplicateBindingsPerSet = true;
        play.Attack.ListenOptions.OnBindingAdded = static (action, _) => action.StopListening();
        play.Attack.Listen();
        game.StepFrames(1);
        input.Press(first, DeviceControl.Action1);
        input.Press(second, DeviceControl.Action1);
        game.StepFrames(1);
        Assert.Contains(new DeviceBinding(DeviceControl.Action1), play.Attack.Bindings);
        Assert.False(menu.Use.WasPressed);
    }

    [Fact]
    public void Key_already_used_by_another_action_cannot_be_bound()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var diary = Watch(play.Attack);
        var before = play.Save();
        play.Attack.Listen();
        game.StepFrames(1);
        foreach (var key in new[] { Key.Space, Key.LeftControl })
        {
            game.Host.FakeInput.Press(key);
            game.StepFrames(1);
        }

        Assert.Equal(["found Space", "rejected Space AlreadyInSet", "found LeftControl", "added LeftControl"], diary);
        play.Attack.Remove(new KeyBinding(Key.LeftControl));
        Assert.Equal(before, play.Save());

        play.Attack.StopListening();
        diary = Watch(play.Use);
        play.Use.Listen();
        game.StepFrames(1);
        game.Host.FakeInput.Press(Key.RightControl);
        game.StepFrames(1);
        Assert.Equal(["found RightControl", "rejected RightControl AlreadyInSet"], diary);
    }

    [Fact]
    public void Key_binding_beyond_the_limit_per_action_replaces_the_oldest_one()
    {
        using var game = new SteppedGame();
        var play = new Play();
        var diary = Watch(play.Up);
        var options = play.Up.ListenOptions;
        options.MaxAllowedBindingsPerType = 2;
        options.AllowDuplicateBindingsPerSet = options.UnsetDuplicateBindingsOnSet = true;
        var input = game.Host.FakeInput;
        var pad = input.Attach();
        play.Up.Listen();
        game.StepFrames(1);
        input.Press(Key.Space);
        game.StepFrames(1);
        Assert.Equal(["LeftStickUp", "UpArrow", "Space"], play.Up.Bindings.Select(static binding => binding.Name));
        Assert.Equal(["Action1"], play.Use.Bindings.Select(static binding => binding.Name));

        // The owner of an action can reject a new binding.
        options.OnBindingFound = static (_, binding) => binding != new DeviceBinding(DeviceControl.Start);
        input.Press(pad, DeviceControl.Start);
        game.StepFrames(1);
        input.Press(pad, DeviceControl.RightTrigger);
        game.StepFrames(1);
        Assert.Equal(["found Space", "added Space", "added RightTrigger"], diary);
    }

    [Fact]
    public void Saved_key_bindings_can_be_restored()
    {
        using var game = new SteppedGame();
        Play play = new(), other = new();
        play.Use.Add(new KeyBinding(Key.F5, Key.Shift));
        play.Use.Add(new MouseBinding(MouseControl.Button4));
        play.Use.Add(new UnknownDeviceBinding(DeviceControl.Button3));
        play.Attack.Remove(new KeyBinding(Key.Control));
        var use = other.Use;
        Assert.True(other.Load(play.Save() + "\nFORGOTTEN: Key X"));
        Assert.Same(use, other.Use);
        Assert.Equal(play.Use.Bindings, other.Use.Bindings);
        Assert.Equal(play.Save(), other.Save());

        foreach (var broken in new[]
        {
            "", "DEFAULTS", "bindings 2\nUSE: Key X", "bindings 1\nUSE: Key X, Key 17", "bindings 1\nUSE", play.Save()[..^4]
        })
        {
            Assert.False(other.Load(broken));
            Assert.Equal(play.Save(), other.Save());
        }

        Assert.Equal(6, game.Log.Count(static entry => entry.Level == LogLevel.Error));
        other.Reset();
        Assert.Equal(new Play().Save(), other.Save());
    }

    [Fact]
    public void Key_combination_works_only_if_both_keys_are_pressed()
    {
        using var game = new SteppedGame();
        var play = new Play();
        play.Use.Add(new KeyBinding(Key.F5, Key.Shift));
        game.Host.FakeInput.Press(Key.F5);
        game.StepFrames(1);
        Assert.False(play.Use.WasPressed);
        game.Host.FakeInput.Release(Key.F5);
        game.Host.FakeInput.Press(Key.RightShift);
        game.StepFrames(1);
        game.Host.FakeInput.Press(Key.F5);
        game.StepFrames(1);
        Assert.True(play.Use.WasPressed);
    }

    private static List<string> Watch(InputAction action)
    {
        var diary = new List<string>();
        action.ListenOptions = new BindingListenOptions
        {
            IncludeModifiersAsFirstClassKeys = true,
            RejectRedundantBindings = true,
            OnBindingFound = (_, binding) =>
            {
                diary.Add($"found {binding.Name}");
                return true;
            },
            OnBindingAdded = (_, binding) => diary.Add($"added {binding.Name}"),
            OnBindingRejected = (_, binding, reason) => diary.Add($"rejected {binding.Name} {reason}"),
        };
        return diary;
    }
}
