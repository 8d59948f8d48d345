using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Converts menu actions, mouse input and touches to events of the interface, directly after the input devices have been read.
/// </summary>
public sealed class InterfaceInput : Component
{
    /// <summary>Unscaled seconds until a held direction repeats.</summary>
    private const float FirstRepeat = 0.5f;

    private const float NextRepeat = 0.1f;

    private static readonly List<InterfaceInput> enabledOnes = [];

    [Serialized] private bool acceptsMouse = true;
    private readonly MoveEvent move = new();
    private readonly InterfaceEvent plain = new();
    private readonly Pointer mouse = new();
    private readonly List<Pointer> fingers = [];
    private MoveDirection held = MoveDirection.None;
    private double nextRepeat;
    private bool mouseRests;

    static InterfaceInput() => CleanStart.Register(enabledOnes.Clear);

    /// <summary>The active instance: the one enabled last.</summary>
    public static InterfaceInput? Current => enabledOnes.Count > 0 ? enabledOnes[^1] : null;

    public TwoAxisAction? MoveAction { get; set; }

    /// <summary>The action that clicks the selected control.</summary>
    public InputAction? SubmitAction { get; set; }

    public InputAction? CancelAction { get; set; }

    /// <summary>Whether the mouse is used. Should be false while the cursor is hidden, so that controls under it don't react.</summary>
    public bool AcceptsMouse
    {
        get => acceptsMouse;
        set => acceptsMouse = value;
    }

    /// <summary>Whether the mouse has moved in this frame, even if <see cref="AcceptsMouse"/> is false.</summary>
    public bool MouseMoved => Mouse.HasMoved;

    /// <summary>
    /// Whether the interface would react to a press at this pixel. Images without a function, for example in the HUD, let touches through
    /// to the level.
    /// </summary>
    public static bool IsOverControl(Vector2 position)
    {
        var hit = Canvases.Hit(position)?.Object;
        return InterfaceEvents.FindListener<IPointerClickListener>(hit) is not null
            || InterfaceEvents.FindListener<IPointerDownListener>(hit) is not null
            || InterfaceEvents.FindListener<IDragListener>(hit) is not null;
    }

    protected internal override void OnEnabled() => enabledOnes.Add(this);

    protected internal override void OnDisabled()
    {
        enabledOnes.Remove(this);
        mouse.Leave();
        foreach (var finger in fingers) finger.Leave();
        fingers.Clear();
    }

    /// <summary>
    /// Called once per frame, after the input devices have been read. If a click disables the interface's input, the remaining input of
    /// this frame is skipped.
    /// </summary>
    internal static void Process()
    {
        if (Current is not { } input) return;
        input.ProcessFingers();
        if (ReferenceEquals(Current, input)) input.ProcessMouse();
        if (ReferenceEquals(Current, input)) input.ProcessActions();
    }

    internal static void Forget(SceneObject target)
    {
        foreach (var input in enabledOnes)
        {
            input.mouse.Forget(target);
            foreach (var finger in input.fingers) finger.Forget(target);
        }
    }

    private void ProcessActions()
    {
        var selected = Selection.Current;
        if (SubmitAction?.WasPressed == true)
        {
            plain.Used = false;
            InterfaceEvents.Send<ISubmitListener, InterfaceEvent>(selected, plain, static (listener, data) => listener.OnSubmit(data));
        }

        if (CancelAction?.WasPressed == true)
        {
            plain.Used = false;
            InterfaceEvents.Send<ICancelListener, InterfaceEvent>(Selection.Current, plain,
                static (listener, data) => listener.OnCancel(data));
        }

        if (MoveAction is { } steering && IsMoveDue(steering)) Move(steering.Value);
    }

    /// <summary>
    /// Whether the selection moves in this frame: when a direction is pressed, and repeatedly while it is held. If a stick is between two
    /// directions, the first one remains active.
    /// </summary>
    private bool IsMoveDue(TwoAxisAction steering)
    {
        var now = Time.UnscaledNowPrecise;
        var pressed = Find(steering, static action => action.WasPressed);
        if (pressed != MoveDirection.None)
        {
            (held, nextRepeat) = (pressed, now + FirstRepeat);
            return true;
        }

        if (ActionOf(steering, held)?.IsHeld != true)
        {
            // Directions that are already held don't count as pressed. Otherwise, for example, a menu that opens while the hero is running
            // would move its selection.
            (held, nextRepeat) = (Find(steering, static action => action.IsHeld), now + FirstRepeat);
            return false;
        }

        if (now < nextRepeat - 0.0001) return false;
        nextRepeat = now + NextRepeat;
        return true;
    }

    private void Move(Vector2 vector)
    {
        var selected = Selection.Current;
        if (selected is not { ActiveInHierarchy: true }) return;
        move.Used = false;
        move.Direction = held;
        move.Vector = vector;
        InterfaceEvents.Send<IMoveListener, MoveEvent>(selected, move, static (listener, data) => listener.OnMove(data));
        if (!move.Used && selected.Get<Selectable>()?.FindNeighbour(held) is { } neighbour) Selection.Select(neighbour.Object, move);
    }

    /// <summary>Returns the direction whose input action is pushed furthest. Actions that don't fulfil the condition are ignored.</summary>
    private static MoveDirection Find(TwoAxisAction steering, Predicate<InputAction> isMeant)
    {
        var (best, furthest) = (MoveDirection.None, 0f);
        for (var direction = MoveDirection.Left; direction < MoveDirection.None; direction++)
            if (ActionOf(steering, direction) is { } action && action.Value > furthest && isMeant(action))
                (best, furthest) = (direction, action.Value);
        return best;
    }

    private static InputAction? ActionOf(TwoAxisAction steering, MoveDirection direction) => direction switch
    {
        MoveDirection.Left => steering.Left,
        MoveDirection.Up => steering.Up,
        MoveDirection.Right => steering.Right,
        MoveDirection.Down => steering.Down,
        _ => null,
    };

    private void ProcessMouse()
    {
        // During a touch, the system also moves the mouse pointer and reports a pressed mouse button. Mouse input is therefore ignored from
        // a touch until the mouse itself is used again.
        if (Touches.Count > 0) mouseRests = true;
        else if (Mouse.HasMoved || Mouse.AnyHeld) mouseRests = false;
        // Switching to another program while the mouse button is held must not cause a click.
        if (!acceptsMouse || mouseRests || !InputDevices.HasFocus)
        {
            mouse.Leave();
            return;
        }

        mouse.Move(Mouse.Position, Mouse.Position - mouse.Event.Position);
        mouse.PointAt(Canvases.Hit(Mouse.Position)?.Object);
        for (var i = 0; i < Pointer.Buttons.Length; i++)
            if (Mouse.WentDown(Pointer.Buttons[i]) && !Mouse.Controls.IsTaken((int)Pointer.Buttons[i])) mouse.Press(i);
        mouse.Drag();
        for (var i = 0; i < Pointer.Buttons.Length; i++)
            if (!Mouse.IsHeld(Pointer.Buttons[i])) mouse.Release(i);
        mouse.Scroll(Mouse.Wheel);
    }

    private void ProcessFingers()
    {
        for (var i = 0; i < Touches.Count; i++)
        {
            var touch = Touches.Get(i);
            var finger = FingerOf(touch);
            finger.Move(touch.Position, touch.Movement);
            // The enter event is sent again when the touch ends, because listeners measure the duration of a tap between two enter events.
            finger.PointAt(Canvases.Hit(touch.Position)?.Object, entersAgain: touch.HasEnded);
            if (touch.Phase == TouchPhase.Began) finger.Press(0);
            else finger.Drag();
            if (!touch.HasEnded) continue;
            if (touch.Phase == TouchPhase.Ended) finger.Release(0);
            finger.Leave();
            fingers.Remove(finger);
        }
    }

    private Pointer FingerOf(in Touch touch)
    {
        foreach (var known in fingers)
            if (known.Event.Finger == touch.Id) return known;
        var finger = new Pointer();
        finger.Event.Finger = touch.Id;
        fingers.Add(finger);
        return finger;
    }
}
