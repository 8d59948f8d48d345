using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Turns the player's menu actions, mouse and fingers into events of the interface, right
/// after the devices have been polled.</summary>
public sealed class InterfaceInput : Component
{
    /// <summary>Unscaled seconds for which a direction is held before it repeats.</summary>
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

    /// <summary>The one that works: the last one enabled.</summary>
    public static InterfaceInput? Current => enabledOnes.Count > 0 ? enabledOnes[^1] : null;

    /// <summary>Steers the selection.</summary>
    public TwoAxisAction? MoveAction { get; set; }

    /// <summary>Clicks the selected control.</summary>
    public InputAction? SubmitAction { get; set; }

    public InputAction? CancelAction { get; set; }

    /// <summary>Switch it off while the cursor is hidden: what lies under it must not react.</summary>
    public bool AcceptsMouse
    {
        get => acceptsMouse;
        set => acceptsMouse = value;
    }

    /// <summary>The mouse has moved in this frame, whether or not it is accepted.</summary>
    public bool MouseMoved => Mouse.HasMoved;

    /// <summary>Whether a press at this pixel would mean something to the interface. A mere picture of the HUD lets
    /// fingers through to the level.</summary>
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

    /// <summary>Phase 1, once the devices have been read. A click may switch the interface's input off, and then no key counts.</summary>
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

    /// <summary>A direction counts when it is pressed, and again and again while it is held; a stick between two
    /// directions stays with the first.</summary>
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
            // Also when a menu opens while the hero still runs: that was no press.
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

    /// <summary>Of the directions that are in a state the one that is pushed furthest.</summary>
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
        // A finger moves the mouse and holds its button. The finger's own events are enough, and where it has left, nothing points.
        if (Touches.Count > 0) mouseRests = true;
        else if (Mouse.HasMoved || Mouse.AnyHeld) mouseRests = false;
        // Who goes over to another program with the button held does not mean to click.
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
            // Taps are measured by the two moments at which a finger enters: when it comes, and once more when it goes.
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
