using System.Collections.Generic;

namespace Engine;

/// <summary>A pointer of the interface: the mouse, or a finger on the screen. Sends events to the objects under it.</summary>
internal sealed class Pointer
{
    /// <summary>The mouse buttons that can click, in the order of their checks.</summary>
    public static readonly MouseControl[] Buttons = [MouseControl.LeftButton, MouseControl.RightButton, MouseControl.MiddleButton];

    /// <summary>Distance, as a fraction of the screen's height, from which a movement counts as dragging instead of clicking.</summary>
    private const float DragDistance = 0.01f;

    // The objects that are being dragged. An object can only be dragged by one pointer, because two fingers would pull a list back and
    // forth.
    private static readonly List<SceneObject> Carried = [];

    // "hovered": objects that have received an enter event. "under": objects under the pointer now. Both start with the innermost object.
    private readonly List<SceneObject> hovered = [];
    private readonly List<SceneObject> under = [];

    // Objects that were disabled after their enter event. They receive another one if the pointer is still over them at the next update.
    private readonly List<SceneObject> forgotten = [];

    // For each button, the objects that will receive its release and its click.
    private readonly SceneObject?[] pressed = new SceneObject?[Buttons.Length];
    private readonly SceneObject?[] clicking = new SceneObject?[Buttons.Length];
    private SceneObject? dragged;
    private bool isDragging;

    static Pointer() => CleanStart.Register(Carried.Clear);

    public PointerEvent Event { get; } = new();

    public void Move(Vector2 position, Vector2 movement) => (Event.Position, Event.Movement) = (position, movement);

    /// <summary>Updates the object under the pointer, and sends enter and exit events for the changes.</summary>
    public void PointAt(SceneObject? hit, bool entersAgain = false)
    {
        Event.Hit = hit;
        for (var i = 0; i < forgotten.Count; i++) hovered.Remove(forgotten[i]);
        forgotten.Clear();
        under.Clear();
        for (var at = hit; at is not null; at = at.Transform.Parent?.Object) under.Add(at);
        for (var i = 0; i < hovered.Count; i++)
            if (!under.Contains(hovered[i])) SendExit(hovered[i]);

        for (var i = 0; i < under.Count; i++)
            if (entersAgain || !hovered.Contains(under[i]))
                InterfaceEvents.Send<IPointerEnterListener, PointerEvent>(under[i], Event,
                    static (listener, data) => listener.OnPointerEnter(data));
        hovered.Clear();
        hovered.AddRange(under);
    }

    /// <summary>Forgets that the pointer is over an object, so that the object receives another enter event at the next update.</summary>
    public void Forget(SceneObject target)
    {
        if (hovered.Contains(target)) forgotten.Add(target);
    }

    public void Press(int button)
    {
        Event.Button = Buttons[button];
        Event.PressPosition = Event.Position;
        Event.Used = false;
        pressed[button] = InterfaceEvents.FindListener<IPointerDownListener>(Event.Hit);
        clicking[button] = InterfaceEvents.FindListener<IPointerClickListener>(Event.Hit);
        if (button == 0) (dragged, isDragging) = (InterfaceEvents.FindListener<IDragListener>(Event.Hit), false);
        InterfaceEvents.Send<IPointerDownListener, PointerEvent>(pressed[button], Event,
            static (listener, data) => listener.OnPointerDown(data));
    }

    /// <summary>Drags the pressed object once the pointer has moved far enough.</summary>
    public void Drag()
    {
        if (dragged is null) return;
        Event.Button = Buttons[0];
        if (!isDragging)
        {
            if (Vector2.Distance(Event.Position, Event.PressPosition) < Display.Height * DragDistance || Carried.Contains(dragged)) return;
            isDragging = true;
            Carried.Add(dragged);
            // Dragging a list must not click the item under the finger.
            if (!ReferenceEquals(dragged, clicking[0])) clicking[0] = null;
            if (!ReferenceEquals(dragged, pressed[0])) SendUp(0);
            InterfaceEvents.Send<IDragListener, PointerEvent>(dragged, Event, static (listener, data) => listener.OnDragBegin(data));
        }

        if (Event.Movement != Vector2.Zero)
            InterfaceEvents.Send<IDragListener, PointerEvent>(dragged, Event, static (listener, data) => listener.OnDrag(data));
    }

    /// <summary>Ends a press. Sends a click only if the pointer is still over the pressed object.</summary>
    public void Release(int button)
    {
        Event.Button = Buttons[button];
        var clicked = clicking[button];
        clicking[button] = null;
        SendUp(button);
        if (clicked.Exists() && ReferenceEquals(clicked, InterfaceEvents.FindListener<IPointerClickListener>(Event.Hit)))
            InterfaceEvents.Send<IPointerClickListener, PointerEvent>(clicked, Event,
                static (listener, data) => listener.OnPointerClick(data));
        if (button != 0) return;
        if (isDragging)
        {
            Carried.Remove(dragged!);
            InterfaceEvents.Send<IDragListener, PointerEvent>(dragged, Event, static (listener, data) => listener.OnDragEnd(data));
        }

        (dragged, isDragging) = (null, false);
    }

    public void Scroll(float notches)
    {
        Event.Scroll = notches;
        if (notches != 0f)
            InterfaceEvents.Send<IScrollListener, PointerEvent>(InterfaceEvents.FindListener<IScrollListener>(Event.Hit), Event,
                static (listener, data) => listener.OnScroll(data));
    }

    /// <summary>Removes the pointer: releases all buttons without a click, and sends exit events.</summary>
    public void Leave()
    {
        Event.Hit = null;
        for (var button = 0; button < Buttons.Length; button++) Release(button);
        for (var i = 0; i < hovered.Count; i++) SendExit(hovered[i]);
        hovered.Clear();
    }

    private void SendUp(int button)
    {
        var released = pressed[button];
        pressed[button] = null;
        InterfaceEvents.Send<IPointerUpListener, PointerEvent>(released, Event, static (listener, data) => listener.OnPointerUp(data));
    }

    private void SendExit(SceneObject left) =>
        InterfaceEvents.Send<IPointerExitListener, PointerEvent>(left, Event, static (listener, data) => listener.OnPointerExit(data));
}
