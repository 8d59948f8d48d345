/*
 * Queues simulated events and records the output that the engine sends back, so that a test can
 * drive the input and check the reaction. The public methods only append to one shared list;
 * nothing takes effect until the engine drains it through IInputSource.Read. Motor, pulse and
 * cursor calls arrive through the same interface and are kept in public properties. A gamepad must
 * be attached first, because its identifier is needed for later calls.
 */
using System.Collections.Generic;

namespace Engine;

/// <summary>Simulated input for tests, processed like real events. Events added before a step are handled in its frame.</summary>
public sealed class FakeInput : IInputSource
{
    private readonly List<InputEvent> written = [];
    /// <summary>
    /// Incremented before use, so the first gamepad gets 1, and a detached gamepad's number isn't
    /// given out again.
    /// </summary>
    private long lastId;

    public ScreenOrientation Orientation { get; set; } = ScreenOrientation.Landscape;

    /// <summary>
    /// The strength of the low- and high-frequency motor of each gamepad, by the identifier that <see cref="Attach"/> returned.
    /// </summary>
    public Dictionary<long, (float Low, float High)> Motors { get; } = [];

    /// <summary>How often the motors of any gamepad were set.</summary>
    public int MotorOrders { get; private set; }

    public List<HapticPulse> Pulses { get; } = [];
    public bool CursorIsVisible { get; private set; } = true;
    public bool CursorIsConfined { get; private set; }

    public long Attach(string name = "Gamepad", DeviceFamily family = DeviceFamily.XboxOne, bool known = true)
    {
        written.Add(new InputEvent(InputEventKind.DeviceAttached) { Id = ++lastId, Device = new DeviceDescription(name, family, known) });
        // Creates the entry at (0, 0), so that a test can look up the motors before they are first
        // set. Detaching keeps the entry.
        Motors[lastId] = default;
        return lastId;
    }

    public void Detach(long device) => written.Add(new InputEvent(InputEventKind.DeviceDetached) { Id = device });

    /// <summary>Sets a control to a value, which it keeps. Sticks take their raw position, before the dead zone is applied.</summary>
    public void Set(long device, DeviceControl control, float value) =>
        written.Add(new InputEvent(InputEventKind.Control) { Id = device, Control = (int)control, Value = value });

    /// <summary>
    /// Also works for stick directions, because full deflection survives the dead zone: (1 - 0.2) /
    /// (1 - 0.2) = 1.
    /// </summary>
    public void Press(long device, DeviceControl control) => Set(device, control, 1f);
    public void Release(long device, DeviceControl control) => Set(device, control, 0f);
    public void Press(Key key) => written.Add(new InputEvent(InputEventKind.KeyDown) { Control = (int)key });
    public void Release(Key key) => written.Add(new InputEvent(InputEventKind.KeyUp) { Control = (int)key });
    public void Press(MouseControl control) => written.Add(new InputEvent(InputEventKind.MouseDown) { Control = (int)control });
    public void Release(MouseControl control) => written.Add(new InputEvent(InputEventKind.MouseUp) { Control = (int)control });
    public void MoveMouse(Vector2 to) => written.Add(new InputEvent(InputEventKind.MouseMoved) { Position = to });
    public void TurnWheel(float notches) => written.Add(new InputEvent(InputEventKind.MouseWheel) { Value = notches });
    public void AddTouchScreen() => written.Add(new InputEvent(InputEventKind.TouchScreenFound));
    public void Touch(long finger, Vector2 at) => written.Add(new InputEvent(InputEventKind.TouchBegan) { Id = finger, Position = at });
    public void MoveTouch(long finger, Vector2 to) => written.Add(new InputEvent(InputEventKind.TouchMoved) { Id = finger, Position = to });
    public void EndTouch(long finger, Vector2 at) => written.Add(new InputEvent(InputEventKind.TouchEnded) { Id = finger, Position = at });
    public void LoseFocus() => written.Add(new InputEvent(InputEventKind.FocusLost));
    public void GainFocus() => written.Add(new InputEvent(InputEventKind.FocusGained));

    void IInputSource.Read(List<InputEvent> events)
    {
        // Appends in call order, then empties the queue, so that each event is delivered once.
        events.AddRange(written);
        written.Clear();
    }

    void IInputSource.SetMotors(long device, float low, float high)
    {
        Motors[device] = (low, high);
        // Counts calls rather than changes: InputDevice repeats nonzero values about once a
        // second, which raises the count too.
        MotorOrders++;
    }

    void IInputSource.Pulse(HapticPulse pulse) => Pulses.Add(pulse);

    void IInputSource.SetCursor(bool visible, bool confined)
    {
        CursorIsVisible = visible;
        CursorIsConfined = confined;
    }
}
