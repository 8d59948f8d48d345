using Engine;

/// <summary>A mark of the interface that goes with a thing of the level.</summary>
public class TargetMatcher : Component, IPoolable
{
    public SceneObject? target;
    public bool matchPosition = true;

    /// <summary>Faces where the target faces, and stays upright.</summary>
    public bool matchRotation;

    /// <summary>Shows only while the target is active.</summary>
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

    /// <summary>For marks that can be switched off; this one is always there.</summary>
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
        // What looks straight up has no side: the mark keeps its own.
        if (ahead.SqrLength > 1e-8f) Transform.Rotation = Quaternion.LookRotation(ahead);
    }
}
