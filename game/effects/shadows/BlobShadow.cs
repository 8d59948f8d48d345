using Engine;
using QuenbyCore.Utility;

/// <summary>A pooled round shadow that follows an object on the ground.</summary>
public sealed class BlobShadow : Component, IPoolable
{
    /// <summary>The object to follow. Without one, the shadow stays where it is.</summary>
    public SceneObject? target;

    public Vector3 offset;

    /// <summary>Whether to hide the shadow while its object is inactive.</summary>
    public bool matchEnabled = true;

    public bool matchPosition = true;
    public bool matchRotation;

    private Projector? cachedProjector;
    private bool visible;

    public bool Visible
    {
        get => visible;
        set
        {
            if (visible == value) return;
            visible = value;
            ApplyVisible();
        }
    }

    /// <summary>Takes a shadow from the pool and lets it follow an object.</summary>
    public static BlobShadow? AddBlobShadow(BlobShadow? template, SceneObject target, bool visible) =>
        AddBlobShadow(template, target, default, visible);

    public static BlobShadow? AddBlobShadow(BlobShadow? template, SceneObject target, Vector3 offset, bool visible)
    {
        if (PoolManager.Allocate(template, target.Transform.Position + offset) is not { } shadow) return null;
        shadow.Visible = visible;
        (shadow.target, shadow.offset) = (target, offset);
        return shadow;
    }

    public void Allocate()
    {
        if (cachedProjector.Exists()) cachedProjector.Enabled = true;
    }

    public void Free()
    {
        if (cachedProjector.Exists()) cachedProjector.Enabled = false;
    }

    protected override void OnCreated() => cachedProjector = GetInChildren<Projector>(includeInactive: true);

    protected override void OnFrame()
    {
        ApplyVisible();
        if (!target.Exists()) return;
        if (matchPosition) Transform.Position = target.Transform.Position + offset;
        if (matchRotation && target.Transform.Forward is { } ahead && ahead.x0z().SqrLength > 0f)
            Transform.Rotation = Quaternion.LookRotation(ahead.x0z());
    }

    private void ApplyVisible()
    {
        var shows = visible && (!matchEnabled || !target.Exists() || target.ActiveInHierarchy);
        if (cachedProjector.Exists() && cachedProjector.Enabled != shows) cachedProjector.Enabled = shows;
    }
}
