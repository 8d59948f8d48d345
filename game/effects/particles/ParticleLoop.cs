using Engine;
using QuenbyCore.Identifiable;

/// <summary>An effect from the pool that goes on until its owner ends it, and may follow him.</summary>
public sealed class ParticleLoop : Component, IPoolable
{
    public Transform? target;
    public bool matchPosition;
    public bool matchRotation;

    private ParticleSystem? particles;
    private bool hasRun;

    private ParticleSystem? Particles => particles ??= GetInChildren<ParticleSystem>(includeInactive: true);

    public void Allocate() => Reset();
    public void Free() => Reset();

    public void Activate() => Particles?.PlayNextFrame(this);

    /// <summary>No more come; those that live go on.</summary>
    public void Deactivate() => Particles?.Stop(withChildren: true, ParticleStop.StopEmitting);

    public void Kill() => Particles?.Stop(withChildren: true, ParticleStop.StopAndClear);

    protected override void OnFrame()
    {
        if (target.Exists())
        {
            if (matchPosition) Transform.Position = target.Position;
            if (matchRotation) Transform.Rotation = target.Rotation;
        }

        if (Particles is not { } system) return;
        if (system.IsPlaying) hasRun |= system.ParticleCount > 0;
        else if (hasRun && system.ParticleCount == 0) PoolManager.Free(this);
    }

    private void Reset()
    {
        Kill();
        hasRun = matchPosition = matchRotation = false;
        target = null;
    }
}
