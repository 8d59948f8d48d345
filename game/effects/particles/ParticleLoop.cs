using Engine;

/// <summary>An effect from the pool that goes on until its owner ends it, and may follow him.</summary>
public sealed class ParticleLoop : Component, IPoolable
{
    public Transform? target;
    public bool matchPosition;
    public bool matchRotation;

    private ParticleSystem? particles;
    private bool hasRun;

    /// <summary>Also before its first particle has come.</summary>
    private bool isEnding;

    private ParticleSystem? Particles => particles ??= GetInChildren<ParticleSystem>(includeInactive: true);

    public void Allocate() => Reset();
    public void Free() => Reset();

    public void Activate()
    {
        isEnding = false;
        Particles?.PlayNextFrame(this);
    }

    /// <summary>No more come; those that live go on.</summary>
    public void Deactivate() => End(ParticleStop.StopEmitting);

    public void Kill() => End(ParticleStop.StopAndClear);

    protected override void OnFrame()
    {
        if (target.Exists())
        {
            if (matchPosition) Transform.Position = target.Position;
            if (matchRotation) Transform.Rotation = target.Rotation;
        }

        if (Particles is not { } system) return;
        // It may have been told to begin and to end within one frame.
        if (isEnding) system.Stop(withChildren: true, ParticleStop.StopEmitting);
        if (system.IsPlaying) hasRun |= system.ParticleCount > 0;
        else if ((hasRun || isEnding) && system.ParticleCount == 0) PoolManager.Free(this);
    }

    private void End(ParticleStop behaviour)
    {
        isEnding = true;
        Particles?.Stop(withChildren: true, behaviour);
    }

    private void Reset()
    {
        Kill();
        hasRun = isEnding = matchPosition = matchRotation = false;
        target = null;
    }
}
