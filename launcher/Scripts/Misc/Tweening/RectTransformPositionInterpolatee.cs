/*
 * Places a rectangle between a start and a target whenever T is written. The start is read once,
 * at the first write for which all three transforms exist, while the target is read at each write
 * and may therefore move during the animation.
 */
using Engine;

namespace Quenby.Launcher;

/// <summary>Moves a rectangle between the initial position of one object and the position of another.</summary>
public sealed class RectTransformPositionInterpolatee : Component, IInterpolatee
{
    [Serialized] internal RectTransform? transformToModify;
    [Serialized] internal RectTransform? originTransform;
    [Serialized] internal RectTransform? targetTransform;

    /// <summary>Whether to use anchored positions instead of positions in the world.</summary>
    [Serialized] internal bool useAnchoredPosition = true;

    private float t;
    private Vector2? originPosition;

    public float T
    {
        get => t;
        set
        {
            t = value;
            // Until the start is known, the defaults are filled in here too, so T can be written
            // before OnCreated has run.
            if (originPosition is null) SetDefaults();
            if (!transformToModify.Exists() || !originTransform.Exists() || !targetTransform.Exists()) return;
            // The start must be kept, because the origin can be the moved rectangle itself, whose
            // position changes with each write.
            var origin = originPosition ??= PlaceOf(originTransform);
            var place = Vector2.Lerp(origin, PlaceOf(targetTransform), t);
            if (useAnchoredPosition) transformToModify.AnchoredPosition = place;
            else transformToModify.Position = place;
        }
    }

    protected override void OnCreated() => SetDefaults();

    private void SetDefaults()
    {
        transformToModify ??= Utils.GetRectTransform(this);
        if (transformToModify is null) EngineLog.Error("Missing transform to modify!", this);
        originTransform ??= transformToModify;
    }

    private Vector2 PlaceOf(RectTransform place) => useAnchoredPosition ? place.AnchoredPosition : place.Position;
}
