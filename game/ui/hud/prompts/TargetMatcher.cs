using Engine;

/// <summary>An interface element that follows an object in the level.</summary>
public class TargetMatcher : Component, IPoolable
{
    public SceneObject? target;
    public bool matchPosition = true;

    /// <summary>Whether the element rotates with the target around the vertical axis.</summary>
    public bool matchRotation;

    /// <summary>Whether the element is visible only while the target is active.</summary>
    public bool matchEnabled;

    public bool visible = true;
    public Vector3 offset;

    public virtual SceneObject? Target
    {
        get => target.OrNull();
        set => target = value;
    }

    public virtual bool MatchPosition
    {
        get => matchPosition;
        set => matchPosition = value;
    }

    public virtual bool MatchRotation
    {
        get => matchRotation;
        set => matchRotation = value;
    }

    public virtual bool MatchEnabled
    {
        get => matchEnabled;
        set => matchEnabled = value;
    }

    public virtual bool Visible
    {
        get => visible;
        set => visible = value;
    }

    public Vector3 Offset
    {
        get => offset;
        set => offset = value;
    }

    /// <summary>Whether the element is switched on. Always true, unless a subclass overrides this.</summary>
    public new virtual bool Enabled
    {
        get => true;
        set { }
    }

    public virtual void Allocate()
    {
    }

    public virtual void Free()
    {
    }

    protected override void OnFrame() => Match();

    protected virtual void Match()
    {
        UpdateEnabled();
        UpdatePosition();
        UpdateRotation();
    }

    protected virtual void UpdateEnabled()
    {
        var wanted = Visible && (!matchEnabled || Target is not { } seen || seen.ActiveInHierarchy);
        if (wanted != Enabled) Enabled = wanted;
    }

    protected virtual void UpdatePosition()
    {
        if (matchPosition && Target is { } followed) Transform.Position = followed.Transform.Position + offset;
    }

    protected virtual void UpdateRotation()
    {
        if (!matchRotation || Target is not { } followed) return;
        var ahead = followed.Transform.Forward with { y = 0f };
        // A target that faces straight up has no horizontal direction, so the element keeps its rotation.
        if (ahead.SqrLength > 1e-8f) Transform.Rotation = Quaternion.LookRotation(ahead);
    }
}
