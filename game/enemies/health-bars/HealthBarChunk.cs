using Engine;

/// <summary>The line between two segments of a boss's health bar.</summary>
public sealed class HealthBarChunk : Component, IPoolable
{
    public RectTransform? rect;
    public Image? image;

    /// <summary>Position of the dividing line, as a fraction of the health bar's length.</summary>
    public float position;

    public void SetAnchor(float position, float width)
    {
        this.position = position;
        if ((rect.OrNull() ?? Transform as RectTransform) is not { } area) return;
        area.LocalScale = Vector3.One;
        area.LocalRotation = Quaternion.Identity;
        area.LocalPosition = default;
        area.SetAnchors(new Vector2(position - width / 2f, 0f), new Vector2(position + width / 2f, 1f));
    }

    public void Allocate()
    {
    }

    public void Free()
    {
    }
}
