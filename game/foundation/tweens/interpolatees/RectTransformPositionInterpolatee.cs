using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Lets a tween move a UI element from one rectangle to another.</summary>
public sealed class RectTransformPositionInterpolatee : Interpolatee
{
    public ControlledTransform? transformToModify;
    public RectTransform? originTransform;
    public RectTransform targetTransform = null!;

    /// <summary>Whether positions are relative to the anchors instead of the world.</summary>
    public bool useAnchoredPosition = true;

    // The position of the origin is read only once, because the origin can be the rectangle that is being moved. The position of the target
    // is read each time, because the target can move.
    private Vector2? originPosition;

    protected override void OnCreated() => Initialize();

    protected override void Apply(float value)
    {
        if (originPosition is null) Initialize();
        if (transformToModify.OrNull()?.RectTransform is not { } moved || targetTransform.IsDestroyed) return;
        var origin = originPosition ??= PositionOf(originTransform!);
        var position = Vector2.Lerp(origin, PositionOf(targetTransform), Math.Clamp(value, 0f, 1f));
        if (useAnchoredPosition) moved.AnchoredPosition = position;
        else moved.Position = position;
    }

    private void Initialize()
    {
        if (!transformToModify.Exists()) transformToModify = Get<ControlledTransform>();
        if (transformToModify is null) Log.ErrorNoContext("Missing transform to modify!");
        if (!originTransform.Exists()) originTransform = transformToModify?.RectTransform;
    }

    private Vector2 PositionOf(RectTransform rectangle) => useAnchoredPosition ? rectangle.AnchoredPosition : rectangle.Position;
}
