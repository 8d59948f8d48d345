using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Moves a part of the interface from where one rectangle stands to another.</summary>
public sealed class RectTransformPositionInterpolatee : Interpolatee
{
    public ControlledTransform? transformToModify;
    public RectTransform? originTransform;
    public RectTransform targetTransform = null!;

    /// <summary>Positions relative to the anchors rather than in the world.</summary>
    public bool useAnchoredPosition = true;

    // It may be the moved rectangle itself, so it is read once; the target can move meanwhile.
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
