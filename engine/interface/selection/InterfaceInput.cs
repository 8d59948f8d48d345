using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Turns the player's menu actions, mouse and fingers into events of the interface, right after the devices have been polled.</summary>
public sealed class InterfaceInput : Component
{
    /// <summary>Unscaled seconds for which a direction is held before it repeats.</summary>
    private const float FirstRepeat = 0.5f;

    private const float NextRepeat = 0.1f;

    /// <summary>Below this a stick only rests.</summary>
    private const float MoveThreshold = 0.5f;

    /// <summary>A pointer that moves further than this, in shares of the screen's height, drags instead of clicking.</summary>
    private const float DragDistance = 0.01f;

    private static readonly List<InterfaceInput> enabledOnes = [];

    [Serialized] private bool acceptsMouse = true;
    private readonly MoveEvent move = new();
    private readonly InterfaceEvent plain = new();
    private readonly PointerState mouse = new();
    private readonly List<PointerState> fingers = [];
    private readonly List<SceneObject> under = [];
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

    /// <summary>Whether a press at this pixel would mean something to the interface. A mere picture of the HUD lets fingers through to the level.</summary>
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
        Leave(mouse);
        foreach (var finger in fingers) Leave(finger);
        fingers.Clear();
    }

    /// <summary>Phase 1, once the devices have been read.</summary>
    internal static void Process()
    {
        if (Current is not { } input) return;
        input.ProcessFingers();
        input.ProcessMouse();
        input.ProcessActions();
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
            InterfaceEvents.Send<ICancelListener, InterfaceEvent>(Selection.Current, plain, static (listener, data) => listener.OnCancel(data));
        }

        if (MoveAction is not null) ProcessMove(MoveAction.Value);
    }

    private void ProcessMove(Vector2 vector)
    {
        var direction = DirectionOf(vector);
        if (direction == MoveDirection.None)
        {
            held = direction;
            return;
        }

        if (direction == held && Time.UnscaledNowPrecise < nextRepeat - 0.0001) return;
        nextRepeat = Time.UnscaledNowPrecise + (direction == held ? NextRepeat : FirstRepeat);
        held = direction;

        var selected = Selection.Current;
        if (selected is not { ActiveInHierarchy: true }) return;
        move.Used = false;
        move.Direction = direction;
        move.Vector = vector;
        InterfaceEvents.Send<IMoveListener, MoveEvent>(selected, move, static (listener, data) => listener.OnMove(data));
        if (!move.Used && selected.Get<Selectable>()?.FindNeighbour(direction) is { } neighbour) Selection.Select(neighbour.Object, move);
    }

    private static MoveDirection DirectionOf(Vector2 vector)
    {
        if (vector.Length < MoveThreshold) return MoveDirection.None;
        if (MathF.Abs(vector.x) > MathF.Abs(vector.y)) return vector.x > 0f ? MoveDirection.Right : MoveDirection.Left;
        return vector.y > 0f ? MoveDirection.Up : MoveDirection.Down;
    }

    private void ProcessMouse()
    {
        // A finger moves the mouse and holds its button. The finger's own events are enough, and where it has left, nothing points.
        if (Touches.Count > 0) mouseRests = true;
        else if (Mouse.HasMoved || Mouse.AnyHeld) mouseRests = false;
        // Who goes over to another program with the button held does not mean to click.
        if (!acceptsMouse || mouseRests || !InputDevices.HasFocus)
        {
            Leave(mouse);
            return;
        }

        var position = Mouse.Position;
        var pointer = mouse.Event;
        pointer.Movement = position - pointer.Position;
        pointer.Position = position;
        pointer.Scroll = Mouse.Wheel;
        Point(mouse, Canvases.Hit(position)?.Object, entersAgain: false);
        for (var i = 0; i < PointerState.Buttons.Length; i++)
        {
            pointer.Button = PointerState.Buttons[i];
            if (Mouse.WentDown(PointerState.Buttons[i])) Press(mouse, i);
        }

        pointer.Button = MouseControl.LeftButton;
        Drag(mouse);
        for (var i = 0; i < PointerState.Buttons.Length; i++)
        {
            pointer.Button = PointerState.Buttons[i];
            if (mouse.Pressed[i] is not null || mouse.Clicking[i] is not null)
                if (!Mouse.IsHeld(PointerState.Buttons[i])) Release(mouse, i);
        }

        if (pointer.Scroll != 0f)
            InterfaceEvents.Send<IScrollListener, PointerEvent>(InterfaceEvents.FindListener<IScrollListener>(pointer.Hit), pointer, static (listener, data) => listener.OnScroll(data));
    }

    private void ProcessFingers()
    {
        for (var i = 0; i < Touches.Count; i++)
        {
            var touch = Touches.Get(i);
            var finger = FingerOf(touch);
            var pointer = finger.Event;
            pointer.Movement = touch.Movement;
            pointer.Position = touch.Position;
            pointer.Button = MouseControl.LeftButton;
            // Taps are measured by the two moments at which a finger enters: when it comes, and once more when it goes.
            Point(finger, Canvases.Hit(touch.Position)?.Object, entersAgain: touch.HasEnded);
            if (touch.Phase == TouchPhase.Began) Press(finger, 0);
            else Drag(finger);
            if (!touch.HasEnded) continue;
            if (touch.Phase == TouchPhase.Canceled) finger.Clicking[0] = null;
            Release(finger, 0);
            Leave(finger);
            fingers.Remove(finger);
        }
    }

    private PointerState FingerOf(in Touch touch)
    {
        foreach (var known in fingers)
            if (known.Event.Finger == touch.Id) return known;
        var finger = new PointerState();
        finger.Event.Finger = touch.Id;
        fingers.Add(finger);
        return finger;
    }

    /// <summary>Tells the objects under the pointer, as far as they have changed.</summary>
    private void Point(PointerState state, SceneObject? hit, bool entersAgain)
    {
        state.Event.Hit = hit;
        under.Clear();
        for (var at = hit; at is not null; at = at.Transform.Parent?.Object) under.Add(at);
        for (var i = 0; i < state.Hovered.Count; i++)
        {
            var left = state.Hovered[i];
            if (!under.Contains(left)) SendExit(left, state.Event);
        }

        for (var i = 0; i < under.Count; i++)
            if (entersAgain || !state.Hovered.Contains(under[i]))
                InterfaceEvents.Send<IPointerEnterListener, PointerEvent>(under[i], state.Event, static (listener, data) => listener.OnPointerEnter(data));
        state.Hovered.Clear();
        state.Hovered.AddRange(under);
    }

    /// <summary>The pointer is gone: what it held is let go without a click, and what it was over hears that it has left.</summary>
    private static void Leave(PointerState state)
    {
        state.Event.Hit = null;
        for (var i = 0; i < PointerState.Buttons.Length; i++)
        {
            state.Clicking[i] = null;
            if (state.Pressed[i] is null && (i > 0 || state.Dragged is null)) continue;
            state.Event.Button = PointerState.Buttons[i];
            Release(state, i);
        }

        for (var i = 0; i < state.Hovered.Count; i++) SendExit(state.Hovered[i], state.Event);
        state.Hovered.Clear();
    }

    private static void SendExit(SceneObject left, PointerEvent data) =>
        InterfaceEvents.Send<IPointerExitListener, PointerEvent>(left, data, static (listener, pointer) => listener.OnPointerExit(pointer));

    private static void Press(PointerState state, int button)
    {
        var pointer = state.Event;
        pointer.PressPosition = pointer.Position;
        pointer.Used = false;
        var hit = pointer.Hit;
        state.Pressed[button] = InterfaceEvents.FindListener<IPointerDownListener>(hit);
        state.Clicking[button] = InterfaceEvents.FindListener<IPointerClickListener>(hit);
        if (button == 0)
        {
            state.Dragged = InterfaceEvents.FindListener<IDragListener>(hit);
            state.IsDragging = false;
        }

        InterfaceEvents.Send<IPointerDownListener, PointerEvent>(state.Pressed[button], pointer, static (listener, data) => listener.OnPointerDown(data));
    }

    private static void Drag(PointerState state)
    {
        if (state.Dragged is null) return;
        var pointer = state.Event;
        if (!state.IsDragging)
        {
            if (Vector2.Distance(pointer.Position, pointer.PressPosition) < Display.Height * DragDistance) return;
            state.IsDragging = true;
            // Whoever drags a list does not mean the item under the finger.
            if (!ReferenceEquals(state.Dragged, state.Clicking[0])) state.Clicking[0] = null;
            InterfaceEvents.Send<IDragListener, PointerEvent>(state.Dragged, pointer, static (listener, data) => listener.OnDragBegin(data));
        }

        if (pointer.Movement != Vector2.Zero)
            InterfaceEvents.Send<IDragListener, PointerEvent>(state.Dragged, pointer, static (listener, data) => listener.OnDrag(data));
    }

    private static void Release(PointerState state, int button)
    {
        var pointer = state.Event;
        SceneObject? pressed = state.Pressed[button], clicking = state.Clicking[button];
        state.Pressed[button] = state.Clicking[button] = null;
        InterfaceEvents.Send<IPointerUpListener, PointerEvent>(pressed, pointer, static (listener, data) => listener.OnPointerUp(data));
        if (clicking.Exists() && ReferenceEquals(clicking, InterfaceEvents.FindListener<IPointerClickListener>(pointer.Hit)))
            InterfaceEvents.Send<IPointerClickListener, PointerEvent>(clicking, pointer, static (listener, data) => listener.OnPointerClick(data));
        if (button != 0) return;
        if (state.IsDragging)
            InterfaceEvents.Send<IDragListener, PointerEvent>(state.Dragged, pointer, static (listener, data) => listener.OnDragEnd(data));
        state.Dragged = null;
        state.IsDragging = false;
    }
}
