/*
 * Turns the input events of the host into the state of the keyboard, mouse, touches and gamepads
 * for one frame. Poll drives this: it starts a new frame on each state holder, fetches the events,
 * passes them in order to Handle, and then lets touches, the binding listener and the action sets
 * work with the result. Attach and Detach keep the device list sorted and raise the public events,
 * while ChangeFocus and SilenceAll keep input meant for other programs from counting. All state is
 * static, and Reset, which is registered with CleanStart, returns it to its starting values.
 */
using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

public static class InputDevices
{
    /// <summary>
    /// Sorted by Rank. TouchDevice looks only at the last entry, so nothing may be added behind the
    /// touch screen.
    /// </summary>
    private static readonly List<InputDevice> Devices = [];
    private static readonly List<ActionSet> Sets = [];
    /// <summary>
    /// Reused by each poll to avoid a new list per frame. Its content is valid only until the next
    /// poll clears it.
    /// </summary>
    private static readonly List<InputEvent> Events = [];

    static InputDevices() => CleanStart.Register(Reset);

    /// <summary>Raised when a device was connected. This happens during polling, before any component callbacks of the frame.</summary>
    public static event Action<InputDevice>? Attached;

    public static event Action<InputDevice>? Detached;

    /// <summary>
    /// All gamepads and touch controls, but not the keyboard and mouse. Known gamepads come first, then unknown ones, then the touch
    /// controls.
    /// </summary>
    public static IReadOnlyList<InputDevice> All => Devices;

    /// <summary>The device that the player used last, or null if it was disconnected.</summary>
    public static InputDevice? Active { get; private set; }

    internal static bool HasFocus { get; private set; } = true;

    /// <summary>The on-screen controls, or null without a touch screen.</summary>
    internal static InputDevice? TouchDevice => Devices.Count > 0 && Devices[^1].Class == DeviceClass.TouchScreen ? Devices[^1] : null;

    /// <summary>Processes all input since the last frame. Called at the start of each frame.</summary>
    internal static void Poll()
    {
        // The new frame must begin before events are handled. Mouse.BeginFrame, for example, sets
        // Wheel to zero and would otherwise erase this frame's scrolling.
        Keyboard.Keys.BeginFrame();
        Mouse.BeginFrame();
        Touches.BeginFrame();
        foreach (var device in Devices) device.BeginFrame();
        Events.Clear();
        GameLoop.Host.Input.Read(Events);

        // Controls that are pressed when the window gets the focus were pressed in another program, so presses count only from the next
        // poll on.
        var hadFocus = HasFocus;
        // The span refers to the list's own storage, so nothing may be added to Events while this
        // loop runs.
        foreach (ref readonly var report in CollectionsMarshal.AsSpan(Events)) Handle(in report);
        // If the focus is lost and regained within one poll, both flags are true here, and the
        // silencing was done by ChangeFocus at the moment of the loss.
        if (!HasFocus || !hadFocus) SilenceAll();
        TouchManager.ProcessAll();
        Touches.SteerMouse();
        foreach (var device in Devices) device.EndPolling();
        BindingListener.Listen();
        foreach (var set in Sets) set.Read();
    }

    internal static void Add(ActionSet set) => Sets.Add(set);

    internal static void MarkActive(InputDevice device)
    {
        // Without focus the previous device stays active.
        if (HasFocus) Active = device;
    }

    private static void Handle(in InputEvent report)
    {
        switch (report.Kind)
        {
            case InputEventKind.DeviceAttached:
                Attach(new InputDevice(report.Id, report.Device!, DeviceClass.Controller));
                break;
            case InputEventKind.DeviceDetached:
                if (Find(report.Id) is { } gone) Detach(gone);
                break;
            case InputEventKind.Control:
                // Reports for a device that isn't in the list, such as one that was just detached,
                // are dropped.
                Find(report.Id)?.Handle((DeviceControl)report.Control, report.Value);
                break;
            case InputEventKind.KeyDown or InputEventKind.KeyUp:
                Keyboard.Handle((Key)report.Control, report.Kind == InputEventKind.KeyDown);
                break;
            case InputEventKind.MouseMoved:
                Mouse.Move(report.Position);
                break;
            case InputEventKind.MouseDown:
                Mouse.Controls.Press(report.Control);
                break;
            case InputEventKind.MouseUp:
                Mouse.Controls.Release(report.Control);
                break;
            case InputEventKind.MouseWheel:
                Mouse.Turn(report.Value);
                break;
            case InputEventKind.TouchScreenFound:
                FindTouchScreen();
                break;
            case InputEventKind.TouchBegan or InputEventKind.TouchMoved or InputEventKind.TouchEnded or InputEventKind.TouchCanceled:
                FindTouchScreen();
                Touches.Handle(in report);
                break;
            case InputEventKind.FocusGained or InputEventKind.FocusLost:
                ChangeFocus(report.Kind == InputEventKind.FocusGained);
                break;
        }
    }

    private static void Attach(InputDevice device)
    {
        // The device goes behind all of the same or a lower rank, so equal ones stay in order of
        // connection. With ranks 0, 1, 2 in the list, a new known gamepad gets place 1.
        var place = 0;
        while (place < Devices.Count && Rank(Devices[place]) <= Rank(device)) place++;
        Devices.Insert(place, device);
        Raise(Attached, device);
    }

    private static void Detach(InputDevice device)
    {
        device.Detach();
        Devices.Remove(device);
        // Cleared before the event is raised, so handlers already see the list and Active without
        // the device.
        if (ReferenceEquals(Active, device)) Active = null;
        Raise(Detached, device);
    }

    private static int Rank(InputDevice device) => device.Class == DeviceClass.TouchScreen ? 2 : device.IsKnown ? 0 : 1;

    private static void Raise(Action<InputDevice>? handlers, InputDevice device)
    {
        // Handlers are called one by one, so that an exception in one is logged and the others
        // still run. Without handlers the enumeration is empty.
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(device);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, handler.Target);
            }
        }
    }

    private static InputDevice? Find(long id)
    {
        // The touch screen has the id 0, so the class is compared too, or a gamepad report with
        // that id could reach it.
        foreach (var device in Devices)
            if (device.Id == id && device.Class == DeviceClass.Controller) return device;
        return null;
    }

    private static void FindTouchScreen()
    {
        // Runs for each touch event as well, so a touch creates the device even if no screen was
        // reported before, and further calls change nothing.
        if (TouchDevice is null)
            Attach(new InputDevice(0, new DeviceDescription("Touch screen", DeviceFamily.Unknown, IsKnown: false),
                DeviceClass.TouchScreen));
    }

    private static void ChangeFocus(bool hasFocus)
    {
        // A repeated report ends here, so the application hears only of real changes.
        if (HasFocus == hasFocus) return;
        if (!hasFocus) SilenceAll();
        HasFocus = hasFocus;
        Application.RaiseFocusChanged(hasFocus);
    }

    private static void SilenceAll()
    {
        Keyboard.Keys.Silence();
        Mouse.Controls.Silence();
        Touches.CancelAll();
        foreach (var device in Devices) device.Silence();
    }

    private static void Reset()
    {
        // The motors are stopped first, because the devices can't be reached from here once the
        // list is cleared.
        foreach (var device in Devices) device.Vibrate(0f, 0f);
        Devices.Clear();
        Sets.Clear();
        Events.Clear();
        Attached = Detached = null;
        Active = null;
        HasFocus = true;
    }
}
