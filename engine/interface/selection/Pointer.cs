using System.Collections.Generic;

namespace Engine;

/// <summary>One pointer, the mouse or a finger for as long as it is down: tells the interface's objects what it does to them.</summary>
internal sealed class Pointer
{
    /// <summary>The mouse buttons that click, in the order in which they are asked.</summary>
    public static readonly MouseControl[] Buttons = [MouseControl.LeftButton, MouseControl.RightButton, MouseControl.MiddleButton];

    /// <summary>A pointer that moves further than this, in shares of the screen's height, drags instead of clicking.</summary>
    private const float DragDistance = 0.01f;

    // What is carried along by some pointer. A second finger on a list would pull it to and fro.
    private static readonly List<SceneObject> Carried = [];

    // The objects that know the pointer is over them, the innermost first; and those that are under it now.
    private readonly List<SceneObject> hovered = [];
    private readonly List<SceneObject> under = [];

    // They were switched off meanwhile, and know nothing any more.
    private readonly List<SceneObject> forgotten = [];

    // For each button: what hears of its release, and what would hear of its click.
    private readonly SceneObject?[] pressed = new SceneObject?[Buttons.Length];
    private readonly SceneObject?[] clicking = new SceneObject?[Buttons.Length];
    private SceneObject? dragged;
    private bool isDragging;

    static Pointer() => CleanStart.Register(Carried.Clear);

    public PointerEvent Event { get; } = new();

    public void Move(Vector2 position, Vector2 movement) => (Event.Position, Event.Movement) = (position, movement);

    /// <summary>Tells the objects under the pointer, as far as they have changed.</summary>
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

    /// <summary>The next look at what lies under the pointer tells this object again.</summary>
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

    /// <summary>Carries along what follows the pointer, once it has moved far enough.</summary>
    public void Drag()
    {
        if (dragged is null) return;
        Event.Button = Buttons[0];
        if (!isDragging)
        {
            if (Vector2.Distance(Event.Position, Event.PressPosition) < Display.Height * DragDistance || Carried.Contains(dragged)) return;
            isDragging = true;
            Carried.Add(dragged);
            // Whoever drags a list does not mean the item under the finger.
            if (!ReferenceEquals(dragged, clicking[0])) clicking[0] = null;
            if (!ReferenceEquals(dragged, pressed[0])) SendUp(0);
            InterfaceEvents.Send<IDragListener, PointerEvent>(dragged, Event, static (listener, data) => listener.OnDragBegin(data));
        }

        if (Event.Movement != Vector2.Zero)
            InterfaceEvents.Send<IDragListener, PointerEvent>(dragged, Event, static (listener, data) => listener.OnDrag(data));
    }

    /// <summary>Ends what a press has begun; a click only where it was pressed.</summary>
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

    /// <summary>The pointer is gone: what it held is let go without a click, and what it was over hears that it has left.</summary>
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
