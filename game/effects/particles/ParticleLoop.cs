using Engine;

/// <summary>A pooled effect that continues until its owner ends it, and that can follow an object.</summary>
public sealed class ParticleLoop : Component, IPoolable
{
    public Transform? target;
    public bool matchPosition;
    public bool matchRotation;

    private ParticleSystem? particles;
    private bool hasRun;

    /// <summary>Whether the effect has been ended, even if its first particle hasn't appeared yet.</summary>
    private bool isEnding;

    private ParticleSystem? Particles => particles ??= GetInChildren<ParticleSystem>(includeInactive: true);

    public void Allocate() => Reset();
    public void Free() => Reset();

    public void Activate()
    {
        isEnding = false;
        Particles?.PlayNextFrame(this);
    }

    /// <summary>Stops emitting particles. Existing particles remain until they expire.</summary>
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
        // If the effect was ended in the same frame in which it was started, its particle system has only started afterwards and must be
        // stopped again.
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
