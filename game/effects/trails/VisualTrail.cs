using Engine;

/// <summary>A pooled ribbon that is drawn between two moving points, for example behind an orb or a blade.</summary>
public sealed class VisualTrail : Component, IPoolable
{
    public Transform? targetPivot;
    public Transform? targetEnd;

    private RibbonTrail? trail;
    private Transform pivot = null!;
    private Transform end = null!;
    private bool isDeactivating;
    private float stopTime = float.PositiveInfinity;

    public void Allocate()
    {
    }

    public void Free()
    {
        isDeactivating = false;
        if (trail.Exists()) trail.Deactivate();
    }

    public void Activate()
    {
        FollowTargets();
        isDeactivating = false;
        if (!trail.Exists()) return;
        trail.Initialize();
        trail.Activate();
    }

    /// <summary>
    /// Fades out the ribbon and returns it to the pool after the delay. <paramref name="tempParent"/> is the ribbon's parent until then;
    /// null keeps the current one.
    /// </summary>
    public void Deactivate(float delay, Transform? tempParent)
    {
        if (delay <= 0f)
        {
            if (trail.Exists()) trail.Deactivate();
            PoolManager.Free(this);
            return;
        }

        if (trail.Exists()) trail.StopSmoothly(delay);
        isDeactivating = true;
        stopTime = Time.Now + delay;
        if (tempParent.Exists()) Transform.SetParent(tempParent);
    }

    protected override void OnCreated()
    {
        trail = Get<RibbonTrail>();
        pivot = CreatePoint("VisualTrailPivot");
        end = CreatePoint("VisualTrailEnd");
        if (trail is null) this.Error("Missing trail.");
        else (trail.Start, trail.End) = (pivot, end);
    }

    protected override void OnFrame()
    {
        if (!isDeactivating)
        {
            FollowTargets();
        }
        else if (Time.Now >= stopTime)
        {
            isDeactivating = false;
            PoolManager.Free(this);
        }
    }

    private static Transform CreatePoint(string name)
    {
        var point = new SceneObject(name).Transform;
        TransformManager.Add(point, "VisualTrail");
        return point;
    }

    private void FollowTargets()
    {
        if (targetPivot.Exists() && pivot.Exists()) pivot.Position = targetPivot.Position;
        if (targetEnd.Exists() && end.Exists()) end.Position = targetEnd.Position;
    }
}
