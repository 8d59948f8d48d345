/*
 * Copies the position and, per axis, the size of a target to its own rectangle in each frame,
 * without changing the hierarchy. It does nothing while the target is missing or if its own
 * transform isn't a RectTransform.
 */
using Engine;

/// <summary>Follows another interface element as if it were its child.</summary>
public sealed class CanvasPretendChild : Component
{
    public RectTransform? target;
    public Vector3 offset;
    public bool copyPosition = true;
    public bool copySizeDeltaX;
    public bool copySizeDeltaY;

    private RectTransform? cachedRectTransform;

    protected override void OnCreated()
    {
        cachedRectTransform = Transform as RectTransform;
        if (cachedRectTransform is null) this.Warning(
            "{0} has a {1}, which needs a RectTransform on the same object.", Name, nameof(CanvasPretendChild));
    }

    protected override void OnFrame()
    {
        if (cachedRectTransform is not { } own || !target.Exists()) return;
        if (copyPosition && own.Position != target.Position + offset) own.Position = target.Position + offset;
        // An axis that isn't copied keeps its own value: with only copySizeDeltaX, a target of
        // (300, 50) and an own size of (100, 80) give (300, 80).
        var size = new Vector2(copySizeDeltaX ? target.SizeDelta.x : own.SizeDelta.x, copySizeDeltaY
            ? target.SizeDelta.y : own.SizeDelta.y);
        // Written only on a difference, so that an unchanged size isn't assigned in each frame.
        if (own.SizeDelta != size) own.SizeDelta = size;
    }
}
