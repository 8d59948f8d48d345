using System;
using System.Linq;
using SDL;
using Xunit;
using static SDL.SDL3;

namespace Engine.Tests;

/// <summary>Tests the code for real input devices with virtual gamepads and simulated key events from SDL.</summary>
public sealed unsafe class InputDeviceTests : IDisposable
{
    private readonly RealHost host = new();
    private readonly Play play;

    public InputDeviceTests()
    {
        GameLoop.Begin(host);
        play = new Play();
        Frame();
    }

    [Fact]
    public void Reconnected_gamepad_works_again()
    {
        for (var time = 0; time < 2; time++)
        {
            using var pad = new VirtualPad("Pad");
            Frame();
            var device = Assert.Single(InputDevices.All);
            Assert.True(device.IsKnown);
            Assert.Equal("Pad", device.Name);

            pad.Set(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, short.MinValue);
            pad.Set(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
            Frame();
            Assert.Equal(new Vector2(0f, 1f), play.Movement.Value);
            Assert.True(play.Use.WasPressed);
            Frame();
            Assert.True(play.Use is { WasPressed: false, IsHeld: true });
            device.Vibrate(0.5f, 1f);
            Assert.Equal((32767, 65535), VirtualPad.LastRumble);

            pad.Dispose();
            Frame();
            Assert.Empty(InputDevices.All);
            Assert.Equal(Vector2.Zero, play.Movement.Value);
            Assert.True(play.Use is { IsHeld: false, WasReleased: true });
        }
    }

    [Fact]
    public void Gamepad_still_works_after_another_one_is_disconnected()
    {
        using VirtualPad one = new("One"), two = new("Two");
        Frame();
        Assert.Equal(["One", "Two"], InputDevices.All.Select(static device => device.Name));
        one.Set(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        Frame();
        Assert.Equal("One", InputDevices.Active!.Name);
        two.Set(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        Frame();
        Assert.Equal("Two", InputDevices.Active!.Name);
        Assert.False(play.Use.WasPressed);
        one.Dispose();
        Frame();
        Assert.True(play.Use.IsHeld);
        two.Set(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, false);
        Frame();
        Assert.True(play.Use.WasReleased);
    }

    [Fact]
    public void Gamepad_vibration_stops_when_the_game_ends()
    {
        using var pad = new VirtualPad("Pad");
        Frame();
        InputDevices.All[0].Vibrate(1f, 1f);
        Assert.Equal((65535, 65535), VirtualPad.LastRumble);
        host.Dispose();
        Assert.Equal((0, 0), VirtualPad.LastRumble);
    }

    [Fact]
    public void Back_button_of_a_gamepad_counts_as_a_menu_button()
    {
        using var pad = new VirtualPad("Steam pad");
        Frame();
        pad.Set(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_BACK, true);
        Frame();
        Assert.Equal(DeviceFamily.Steam, InputDevices.Active!.Family);
        Assert.True(InputDevices.Active.WentDown(DeviceControl.Back) && InputDevices.Active.CommandWentDown);
    }

    [Fact]
    public void Buttons_of_an_unknown_gamepad_are_identified_by_number()
    {
        using var pad = new VirtualPad("Odd", isKnown: false);
        play.Attack.Add(new UnknownDeviceBinding(DeviceControl.Button2));
        Frame();
        Assert.False(Assert.Single(InputDevices.All).IsKnown);
        pad.Set((SDL_GamepadButton)2, true);
        Frame();
        Assert.True(play.Attack.WasPressed);
        Assert.False(play.Use.IsHeld);
    }

    [Fact]
    public void Movement_keys_are_in_the_same_place_on_every_keyboard_layout()
    {
        // On a French keyboard the key above S is Z.
        Push(SDL_Scancode.SDL_SCANCODE_W, SDL_Keycode.SDLK_Z, isDown: true);
        Frame();
        Assert.True(play.Up.WasPressed);
        Push(SDL_Scancode.SDL_SCANCODE_W, SDL_Keycode.SDLK_Z, isDown: true, isRepeated: true);
        Frame();
        Assert.True(play.Up is { WasPressed: false, IsHeld: true });
        Push(SDL_Scancode.SDL_SCANCODE_W, SDL_Keycode.SDLK_Z, isDown: false);
        Frame();
        Assert.True(play.Up.WasReleased);
    }

    [Fact]
    public void Mouse_and_touch_positions_are_measured_from_the_lower_left_corner()
    {
        var report = default(SDL_Event);
        report.motion = new SDL_MouseMotionEvent { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 100f, y = 50f };
        SDL_PushEvent(&report);
        report.button = new SDL_MouseButtonEvent { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 3, down = true };
        SDL_PushEvent(&report);
        report.wheel = new SDL_MouseWheelEvent { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = -2f };
        SDL_PushEvent(&report);
        Frame();
        Assert.Equal(new Vector2(100f, 150f), Mouse.Position);
        Assert.True(Mouse.HasMoved && Mouse.WentDown(MouseControl.RightButton) && Mouse.WentDown(MouseControl.NegativeScrollWheel));
        Assert.Equal(-2f, Mouse.Wheel);

        report = default;
        report.tfinger = new SDL_TouchFingerEvent
        {
            type = SDL_EventType.SDL_EVENT_FINGER_DOWN, fingerID = (SDL_FingerID)1, x = 0.25f, y = 0.25f
        };
        SDL_PushEvent(&report);
        Frame();
        Assert.Equal(new Vector2(80f, 150f), Touches.Get(0).Position);
        Assert.Equal(DeviceClass.TouchScreen, InputDevices.All[^1].Class);
    }

    public void Dispose()
    {
        host.Dispose();
        GameLoop.Begin(new SteppedHost());
    }

    private static void Frame() => GameLoop.Advance(1.0 / 60.0);

    private static void Push(SDL_Scancode place, SDL_Keycode printed, bool isDown, bool isRepeated = false)
    {
        var report = default(SDL_Event);
        report.key = new SDL_KeyboardEvent
        {
            type = isDown ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP, scancode = place, key = printed,
            down = isDown, repeat = isRepeated
        };
        SDL_PushEvent(&report);
    }

    /// <summary>Reads real input devices through a small window in which nothing is drawn.</summary>
    private sealed class RealHost : Host
    {
        private readonly SdlWindow window = new("Input", new Vector2Int(320, 200));
        private readonly SdlInput input;

        public RealHost()
        {
            // SDL only reports gamepads while a window has the focus.
            window.Show();
            input = new SdlInput(window);
        }

        public override double Seconds => 0.0;
        public override string DataFolder => "";
        public override IInputSource Input => input;
        public override ISoundOutput Sound { get; } = new SteppedSound();

        public override void Poll()
        {
            SDL_Event report;
            while (SDL_PollEvent(&report)) input.Handle(in report);
        }

        public override void Dispose()
        {
            input.Dispose();
            window.Dispose();
            base.Dispose();
        }
    }
}
