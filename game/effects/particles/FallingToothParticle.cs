/*
 * Allocate marks the effect as in use, and Play starts it. Subclasses call FreeWhenDone from
 * OnFrame, which returns the effect to the pool once it no longer plays.
 */
using Engine;
using QuenbyCore.Utility;

/// <summary>Base class of pooled effects for falling teeth. The particle system is on the first child.</summary>
public abstract class FallingToothParticle : Component, IPoolable
{
    private ParticleSystem particleSystem = null!;

    public Transform CachedTransform => Transform;
    public SceneObject CachedSceneObject => Object;
    protected bool IsAllocated { get; private set; }

    public virtual void Allocate() => IsAllocated = true;

    public void Free()
    {
        IsAllocated = false;
        particleSystem.StopNonAlloc(withChildren: true, ParticleStop.StopEmitting);
        particleSystem.ClearNonAlloc(withChildren: true);
    }

    public void Play() => particleSystem.PlayNonAlloc(withChildren: true);

    protected override void OnCreated() => particleSystem = Transform.Children[0].Get<ParticleSystem>()!;

    protected void FreeWhenDone()
    {
        // Free resets the flag, so an effect that is already back in the pool isn't returned
        // again.
        if (IsAllocated && !particleSystem.IsPlaying) PoolManager.Free(this);
    }
}
