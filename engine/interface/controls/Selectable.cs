using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A control that the player can select. The tint of a graphic shows the control's state.</summary>
public class Selectable : Component, ISelectListener, IDeselectListener, IMoveListener, IPointerEnterListener, IPointerExitListener,
    IPointerDownListener, IPointerUpListener
{
    private static readonly List<Selectable> running = [];

    [Serialized] private bool interactable = true;
    [Serialized] private Graphic? targetGraphic;
    [Serialized] private ControlColors colors = new();
    [Serialized] private ControlNeighbours neighbours;
    private bool isPointedAt;
    private bool isPressed;

    static Selectable() => CleanStart.Register(running.Clear);

    /// <summary>
    /// Whether the control itself is enabled for interaction. <see cref="IsInteractable"/> also includes the parent groups.
    /// </summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            ShowState(false);
        }
    }

    /// <summary>Whether the control reacts to the player: it is interactable itself, and all parent groups allow it.</summary>
    public bool IsInteractable => interactable && CanvasGroup.AllInteractable(Transform);

    /// <summary>The graphic that is tinted. By default, the graphic on the control's own object.</summary>
    public Graphic? TargetGraphic
    {
        get => targetGraphic.OrNull() ?? Get<Graphic>();
        set
        {
            targetGraphic = value;
            ShowState(true);
        }
    }

    public ControlColors Colors
    {
        get => colors;
        set
        {
            colors = value;
            ShowState(true);
        }
    }

    public ControlNeighbours Neighbours
    {
        get => neighbours;
        set => neighbours = value;
    }

    public bool IsSelected => ReferenceEquals(Selection.Current, Object);

    public void Select() => Selection.Select(Object);

    public virtual void OnSelect(InterfaceEvent? data) => ShowState(false);
    public virtual void OnDeselect(InterfaceEvent? data) => ShowState(false);

    public virtual void OnMove(MoveEvent data)
    {
    }

    public virtual void OnPointerEnter(PointerEvent data)
    {
        isPointedAt = true;
        ShowState(false);
    }

    public virtual void OnPointerExit(PointerEvent data)
    {
        isPointedAt = false;
        ShowState(false);
    }

    public virtual void OnPointerDown(PointerEvent data)
    {
        if (data.Button != MouseControl.LeftButton) return;
        if (IsInteractable) Selection.Select(Object, data);
        isPressed = true;
        ShowState(false);
    }

    public virtual void OnPointerUp(PointerEvent data)
    {
        if (data.Button != MouseControl.LeftButton) return;
        isPressed = false;
        ShowState(false);
    }

    /// <summary>
    /// Returns the control that the player reaches in a direction: the explicitly set neighbour, or otherwise the nearest one most directly
    /// in that direction.
    /// </summary>
    public Selectable? FindNeighbour(MoveDirection direction)
    {
        if (neighbours.isExplicit) return neighbours.Get(direction) is { IsActiveAndEnabled: true } neighbour ? neighbour : null;
        return direction switch
        {
            MoveDirection.Up => FindToward(Vector3.Up),
            MoveDirection.Down => FindToward(-Vector3.Up),
            MoveDirection.Left => FindToward(-Vector3.Right),
            MoveDirection.Right => FindToward(Vector3.Right),
            _ => null,
        };
    }

    protected internal override void OnEnabled()
    {
        running.Add(this);
        ShowState(true);
    }

    protected internal override void OnDisabled()
    {
        running.Remove(this);
        isPointedAt = isPressed = false;
        // Forgets that the mouse is over this control. If the control is enabled again while the mouse still rests on it, it is then
        // notified once more.
        InterfaceInput.Forget(Object);
    }

    /// <summary>Updates the tints of all controls below an object, after a group or canvas has changed whether they can react.</summary>
    internal static void ShowStatesBelow(Transform top)
    {
        for (var i = 0; i < running.Count; i++)
            if (running[i].Transform.IsDescendantOf(top)) running[i].ShowState(false);
    }

    private protected void ShowState(bool atOnce)
    {
        if (!IsActiveAndEnabled || TargetGraphic is not { } graphic) return;
        var tint = !IsInteractable ? colors.disabled
            : isPressed ? colors.pressed
            : IsSelected ? colors.selected
            : isPointedAt ? colors.highlighted
            : colors.normal;
        graphic.FadeTint((tint * colors.multiplier).WithAlpha(tint.a), atOnce ? 0f : colors.fadeTime);
    }

    private Selectable? FindToward(Vector3 direction)
    {
        var mode = Canvases.RootOf(Transform)?.ShownMode;
        direction = Transform.Rotation * direction;
        var from = EdgeToward(direction);
        Selectable? best = null;
        var bestScore = float.NegativeInfinity;
        foreach (var candidate in running)
        {
            if (ReferenceEquals(candidate, this) || !candidate.IsInteractable || Canvases.RootOf(candidate.Transform)?.ShownMode != mode)
                continue;
            var way = Center(candidate) - from;
            var ahead = Vector3.Dot(direction, way);
            if (ahead <= 0f) continue;

            // The score is the cosine of the angle divided by the distance, which prefers near controls that are straight ahead.
            var score = ahead / way.SqrLength;
            // The player can't intend to select an invisible control.
            if (score <= bestScore || CanvasGroup.AlphaOf(candidate.Transform) <= 0f) continue;
            bestScore = score;
            best = candidate;
        }

        return best;
    }

    private Vector3 EdgeToward(Vector3 direction)
    {
        if (Transform is not RectTransform area) return Transform.Position;
        var local = Quaternion.Inverse(Transform.Rotation) * direction;
        var longest = MathF.Max(MathF.Abs(local.x), MathF.Abs(local.y));
        var toEdge = longest > 1e-5f ? new Vector2(local.x, local.y) / longest : default;
        return area.TransformPoint(area.Rect.Center + Vector2.Scale(area.Rect.Size, toEdge * 0.5f));
    }

    private static Vector3 Center(Selectable control) =>
        control.Transform is RectTransform area ? area.TransformPoint(area.Rect.Center) : control.Transform.Position;
}
