/*
 * Converts SDL events to InputEvents and queues them until the engine fetches them through
 * IInputSource.Read. Handle receives each SDL event and hands it to the method for its kind.
 * Attach opens a gamepad or joystick and records its handle and family, which later button, motor
 * and closing calls look up. Known gamepads are read through SDL's gamepad events, others through
 * raw joystick events. Positions are measured from the lower left corner, and stick values run
 * from -1 to 1 with up as positive. Dispose closes the devices that are still open.
 */
using System;
using System.Collections.Generic;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Provides the input of real devices through SDL. Everything is passed on as events, so that tests and players use the same code.
/// </summary>
public sealed unsafe class SdlInput : IInputSource, IDisposable
{
    /// <summary>Time after which a motor stops by itself. The engine repeats the command every second.</summary>
    private const uint MotorMilliseconds = 2000;

    private readonly SdlWindow window;
    /// <summary>
    /// Events in order of arrival since the last fetch. The constructor may already add some, which
    /// the first fetch then delivers.
    /// </summary>
    private readonly List<InputEvent> read = [];
    /// <summary>
    /// Open devices by SDL's joystick id. Each entry owns its SDL handle, so whoever removes an
    /// entry must also close it.
    /// </summary>
    private readonly Dictionary<long, OpenDevice> devices = [];
    /// <summary>
    /// Whether the gamepad subsystem was started and still has to be ended by Dispose.
    /// </summary>
    private bool hasGamepads;

    public SdlInput(SdlWindow window)
    {
        this.window = window;
        // A failure is only logged, because the keyboard, mouse and touches work without gamepads.
        hasGamepads = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        if (!hasGamepads) EngineLog.Warning($"Gamepads can't be used: {SDL_GetError()}.");
        // The array is native memory that has to be freed, and it is null if SDL fails, which the
        // loop checks. Several screens give several events, but InputDevices creates just one
        // touch device.
        using var screens = SDL_GetTouchDevices();
        for (var i = 0; screens is not null && i < screens.Count; i++)
            if (SDL_GetTouchDeviceType(screens[i]) == SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT)
                read.Add(new InputEvent(InputEventKind.TouchScreenFound));
    }

    /// <summary>
    /// An orientation that SDL doesn't know counts as Landscape, so Unknown is never returned.
    /// </summary>
    public ScreenOrientation Orientation => SDL_GetCurrentDisplayOrientation(SDL_GetDisplayForWindow(window.Native)) switch
    {
        SDL_DisplayOrientation.SDL_ORIENTATION_LANDSCAPE_FLIPPED => ScreenOrientation.LandscapeFlipped,
        SDL_DisplayOrientation.SDL_ORIENTATION_PORTRAIT => ScreenOrientation.Portrait,
        SDL_DisplayOrientation.SDL_ORIENTATION_PORTRAIT_FLIPPED => ScreenOrientation.PortraitFlipped,
        _ => ScreenOrientation.Landscape,
    };

    public string PrintedOn(Key key)
    {
        // Searches the block of scancodes from A to the slash, which holds the letters, digits and
        // punctuation. Keys outside it, such as F1, give an empty string.
        for (var place = SDL_Scancode.SDL_SCANCODE_A; place <= SDL_Scancode.SDL_SCANCODE_SLASH; place++)
        {
            if (SdlKeys.Find(place) != key) continue;
            var sign = (uint)SDL_GetKeyFromScancode(place, SDL_Keymod.SDL_KMOD_NONE, false);
            // Return, Escape, Backspace, Tab and Space lie within the block too, but their codes
            // aren't above the space character. Keys without a character have codes beyond the
            // range of char. A letter is returned as a capital, so "a" becomes "A".
            return sign is > ' ' and < char.MaxValue && !char.IsControl((char)sign) ? char.ToUpperInvariant((char)sign).ToString() : "";
        }

        return "";
    }

    /// <summary>Converts an SDL event from the host.</summary>
    internal void Handle(in SDL_Event report)
    {
        switch (report.Type)
        {
            // SDL reports joystick events for gamepads as well, so this case covers both, and
            // Attach finds out which one it is.
            case SDL_EventType.SDL_EVENT_JOYSTICK_ADDED:
                Attach(report.jdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_JOYSTICK_REMOVED:
                Detach(report.jdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                HandleGamepadAxis((long)report.gaxis.which, report.gaxis.Axis, report.gaxis.value);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                HandleGamepadButton(report.gbutton.which, report.gbutton.Button, report.gbutton.down);
                break;
            case SDL_EventType.SDL_EVENT_JOYSTICK_AXIS_MOTION or SDL_EventType.SDL_EVENT_JOYSTICK_BUTTON_DOWN
                or SDL_EventType.SDL_EVENT_JOYSTICK_BUTTON_UP or SDL_EventType.SDL_EVENT_JOYSTICK_HAT_MOTION:
                HandleJoystick(in report);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                // Key repeats are only meant for text input.
                if (!report.key.repeat && SdlKeys.Find(report.key.scancode) is var key and not Key.None)
                    read.Add(new InputEvent(report.key.down ? InputEventKind.KeyDown : InputEventKind.KeyUp) { Control = (int)key });
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN
                or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP or SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                HandleMouse(in report);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION or SDL_EventType.SDL_EVENT_FINGER_UP
                or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                HandleFinger(in report.tfinger, report.Type);
                break;
            // Focus changes go through the same queue as keys and buttons, so that InputDevices
            // sees them in the order in which they happened.
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                read.Add(new InputEvent(InputEventKind.FocusGained));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                read.Add(new InputEvent(InputEventKind.FocusLost));
                break;
        }
    }

    void IInputSource.Read(List<InputEvent> events)
    {
        // The events are copied before the queue is cleared, so each is delivered once and the
        // caller's list stays intact.
        events.AddRange(read);
        read.Clear();
    }

    public void SetMotors(long device, float low, float high)
    {
        // Speeds are expected from 0 to 1 and are scaled to SDL's 16 bits, so 0.5 becomes 32767.
        // Values outside that range don't fit the type.
        ushort lowSpeed = (ushort)(low * ushort.MaxValue), highSpeed = (ushort)(high * ushort.MaxValue);
        // A device may be gone by the time the engine sends its command, which then has no effect.
        if (!devices.TryGetValue(device, out var open)) return;
        if (open.IsKnown) SDL_RumbleGamepad((SDL_Gamepad*)open.Handle, lowSpeed, highSpeed, MotorMilliseconds);
        else SDL_RumbleJoystick((SDL_Joystick*)open.Handle, lowSpeed, highSpeed, MotorMilliseconds);
    }

    /// <summary>Desktop computers don't support haptic pulses.</summary>
    void IInputSource.Pulse(HapticPulse pulse)
    {
    }

    void IInputSource.SetCursor(bool visible, bool confined)
    {
        if (visible) SDL_ShowCursor();
        else SDL_HideCursor();
        // Confining the pointer to the window is independent of showing it.
        SDL_SetWindowMouseGrab(window.Native, confined);
    }

    public void Dispose()
    {
        // The motors must stop while the handle is open and the device is still in the dictionary,
        // because SetMotors looks it up there. Clearing the dictionary and hasGamepads afterwards
        // makes a second call do nothing.
        foreach (var (id, device) in devices)
        {
            SetMotors(id, 0f, 0f);
            Close(device);
        }

        devices.Clear();
        if (hasGamepads) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        hasGamepads = false;
    }

    private void Attach(SDL_JoystickID id)
    {
        // A repeated report would open the device a second time and then fail when its id is added
        // again.
        if (devices.ContainsKey((long)id)) return;
        var isKnown = SDL_IsGamepad(id);
        // The two SDL functions return different pointer types, so the handle is kept as a number.
        // From here on isKnown alone tells which type to cast it back to.
        var handle = isKnown ? (nint)SDL_OpenGamepad(id) : (nint)SDL_OpenJoystick(id);
        if (handle == 0)
        {
            EngineLog.Warning($"A gamepad can't be used: {SDL_GetError()}.");
            return;
        }

        var name = (isKnown ? SDL_GetGamepadName((SDL_Gamepad*)handle) : SDL_GetJoystickName((SDL_Joystick*)handle)) ?? "Gamepad";
        var family = isKnown ? SdlGamepads.FamilyOf((SDL_Gamepad*)handle, name) : DeviceFamily.Unknown;
        devices.Add((long)id, new OpenDevice(handle, isKnown, family));
        read.Add(new InputEvent(InputEventKind.DeviceAttached) { Id = (long)id, Device = new DeviceDescription(name, family, isKnown) });
    }

    private void Detach(SDL_JoystickID id)
    {
        // A device that couldn't be opened has no entry, so the engine isn't told of the removal
        // of something it never heard of.
        if (!devices.Remove((long)id, out var device)) return;
        Close(device);
        read.Add(new InputEvent(InputEventKind.DeviceDetached) { Id = (long)id });
    }

    private static void Close(OpenDevice device)
    {
        if (device.IsKnown) SDL_CloseGamepad((SDL_Gamepad*)device.Handle);
        else SDL_CloseJoystick((SDL_Joystick*)device.Handle);
    }

    private void HandleGamepadAxis(long id, SDL_GamepadAxis axis, short value)
    {
        // SDL's vertical axes grow downwards, so their sign is turned: a stick pushed fully up
        // reports -32768 and is sent as 1. Triggers report 0 to 32767 and arrive as 0 to 1.
        var (control, sign) = axis switch
        {
            SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX => (DeviceControl.LeftStickX, 1f),
            SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY => (DeviceControl.LeftStickY, -1f),
            SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX => (DeviceControl.RightStickX, 1f),
            SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY => (DeviceControl.RightStickY, -1f),
            SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER => (DeviceControl.LeftTrigger, 1f),
            SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER => (DeviceControl.RightTrigger, 1f),
            _ => (DeviceControl.None, 0f),
        };
        Send(id, control, ToValue(value) * sign);
    }

    private void HandleGamepadButton(SDL_JoystickID id, SDL_GamepadButton button, bool isDown)
    {
        // The family is needed to choose the control, so buttons of a device that isn't open are
        // dropped here.
        if (devices.TryGetValue((long)id, out var device)) Send((long)id, SdlGamepads.ControlOf(button, device.Family), isDown ? 1f : 0f);
    }

    /// <summary>Processes events of a device with an unknown layout. Two sticks, a D-pad and numbered buttons are assumed.</summary>
    private void HandleJoystick(in SDL_Event report)
    {
        // Known gamepads send joystick events in addition to their gamepad events, so only the joystick events of unknown devices are
        // processed.
        var id = (long)report.jaxis.which;
        // SDL's joystick events have the id in the same place, so reading it through jaxis is also
        // right for buttons and hats.
        if (!devices.TryGetValue(id, out var device) || device.IsKnown) return;
        switch (report.Type)
        {
            case SDL_EventType.SDL_EVENT_JOYSTICK_AXIS_MOTION:
                var control = report.jaxis.axis switch
                {
                    0 => DeviceControl.LeftStickX,
                    1 => DeviceControl.LeftStickY,
                    2 => DeviceControl.RightStickX,
                    3 => DeviceControl.RightStickY,
                    _ => DeviceControl.None,
                };
                // Odd axes are taken as vertical and turned like those of gamepads: axis 1 at
                // 32767, fully down, becomes -1.
                Send(id, control, report.jaxis.axis % 2 == 0 ? ToValue(report.jaxis.value) : -ToValue(report.jaxis.value));
                break;
            case SDL_EventType.SDL_EVENT_JOYSTICK_HAT_MOTION:
                // The hat's value combines a bit for each direction held. All four are sent each
                // time, so that a direction that was let go gets its zero: moving from up-right to
                // right sends 0 for up and 1 for right.
                Send(id, DeviceControl.DPadUp, (report.jhat.value & SDL_HAT_UP) != 0 ? 1f : 0f);
                Send(id, DeviceControl.DPadDown, (report.jhat.value & SDL_HAT_DOWN) != 0 ? 1f : 0f);
                Send(id, DeviceControl.DPadLeft, (report.jhat.value & SDL_HAT_LEFT) != 0 ? 1f : 0f);
                Send(id, DeviceControl.DPadRight, (report.jhat.value & SDL_HAT_RIGHT) != 0 ? 1f : 0f);
                break;
            default:
                // Button 19 is the last that gets a numbered control, and higher ones are dropped.
                if (report.jbutton.button < 20) Send(id, DeviceControl.Button0 + report.jbutton.button, report.jbutton.down ? 1f : 0f);
                break;
        }
    }

    private void HandleMouse(in SDL_Event report)
    {
        // Mouse events that SDL generates from touches are ignored, because the engine generates its own.
        switch (report.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when report.motion.which != SDL_TOUCH_MOUSEID:
                read.Add(new InputEvent(InputEventKind.MouseMoved) { Position = ToPixels(report.motion.x, report.motion.y) });
                break;
            // The condition applies to both event types. SDL counts the middle button as 2 and the
            // right one as 3, the reverse of MouseControl, so these are mapped one by one. From 4
            // to 9 the numbers agree with the names.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN
                or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when report.button.which != SDL_TOUCH_MOUSEID:
                var control = report.button.button switch
                {
                    1 => MouseControl.LeftButton,
                    2 => MouseControl.MiddleButton,
                    3 => MouseControl.RightButton,
                    >= 4 and <= 9 => MouseControl.Button4 + (report.button.button - 4),
                    _ => MouseControl.None,
                };
                // Buttons above 9 have no control and cause no event.
                if (control != MouseControl.None)
                    read.Add(new InputEvent(report.button.down
                        ? InputEventKind.MouseDown : InputEventKind.MouseUp) { Control = (int)control });
                break;
            // The direction already includes the system's setting for inverted scrolling.
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL when report.wheel.which != SDL_TOUCH_MOUSEID:
                read.Add(new InputEvent(InputEventKind.MouseWheel) { Value = report.wheel.y });
                break;
        }
    }

    private void HandleFinger(in SDL_TouchFingerEvent finger, SDL_EventType type)
    {
        // Touchpads act as a mouse.
        if (SDL_GetTouchDeviceType(finger.touchID) is SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE
            or SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_RELATIVE)
            return;
        var kind = type switch
        {
            SDL_EventType.SDL_EVENT_FINGER_DOWN => InputEventKind.TouchBegan,
            SDL_EventType.SDL_EVENT_FINGER_MOTION => InputEventKind.TouchMoved,
            SDL_EventType.SDL_EVENT_FINGER_UP => InputEventKind.TouchEnded,
            _ => InputEventKind.TouchCanceled,
        };
        // Finger positions are fractions of the window measured from its top, so y is turned
        // around: 0.25 in a window 800 pixels high becomes 600.
        read.Add(new InputEvent(kind)
        {
            Id = (long)finger.fingerID,
            Position = Display.FromWindow(new Vector2(finger.x * window.Size.x, (1f - finger.y) * window.Size.y))
        });
    }

    private void Send(long id, DeviceControl control, float value)
    {
        // The mappings return None for axes and buttons without a control, and this one check
        // discards them all.
        if (control != DeviceControl.None)
            read.Add(new InputEvent(InputEventKind.Control) { Id = id, Control = (int)control, Value = value });
    }

    /// <summary>
    /// Mouse positions come in window units from the upper left corner, so they are scaled before
    /// the flip. With a density of 2 and a height of 1600 pixels, y = 100 becomes 1600 - 200 =
    /// 1400.
    /// </summary>
    private Vector2 ToPixels(float x, float y) =>
        Display.FromWindow(new Vector2(x * window.PixelDensity, window.Size.y - y * window.PixelDensity));
    /// <summary>
    /// A short reaches one step further below zero than above, so -32768 would give slightly less
    /// than -1 and is limited.
    /// </summary>
    private static float ToValue(short value) => Math.Max(value / 32767f, -1f);

    /// <summary>An open gamepad, or a joystick with an unknown layout.</summary>
    private readonly record struct OpenDevice(nint Handle, bool IsKnown, DeviceFamily Family);
}
