using Engine;
using QuenbyCore.Utility;

/// <summary>The plague bomb. It has its own animations, and doesn't disappear by itself when a save is loaded.</summary>
public sealed class BombProjectile : GenericBombProjectile
{
    private static readonly int StateParameter = NameHash.Of("State");

    public Animator? cachedAnimator;

    protected override void OnCreated()
    {
        despawnOnLoad = false;
        if (!cachedMeshRenderer.Exists()) cachedMeshRenderer = GetInChildren<MeshRenderer>(includeInactive: true);
        if (!cachedCollider.Exists()) cachedCollider = GetInChildren<CapsuleCollider>(includeInactive: true)!;
        if (!cachedAnimator.Exists()) cachedAnimator = GetInChildren<Animator>(includeInactive: true);
        if (!trailParticles.Exists()) trailParticles = this.FindChildWithName("Trail")?.Get<ParticleSystem>();
        if (!landParticles.Exists()) landParticles = this.FindChildWithName("Land")?.Get<ParticleSystem>();
        if (!renderer.Exists()) renderer = Transform.Find("Model/PlagueBomb")?.Get<Renderer>();
        base.OnCreated();
    }

    protected override void OnAllocate()
    {
        cachedAnimator.OrNull()?.AddStateExitListener("Landing", HandleLanded);
        base.OnAllocate();
    }

    protected override void OnFree()
    {
        base.OnFree();
        cachedAnimator.OrNull()?.RemoveStateListeners();
    }

    protected override void SetBombState(BombState next)
    {
        base.SetBombState(next);
        cachedAnimator.OrNull()?.SetInteger(StateParameter, (int)next);
    }
}
