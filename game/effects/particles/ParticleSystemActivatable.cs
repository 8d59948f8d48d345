using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// Plays a particle system while switched on. The connected receivers are switched on later, after the lifetime of the first particles: for
/// example, when the lava has reached the ground.
/// </summary>
public sealed class ParticleSystemActivatable : ActivatableRelay
{
    private ParticleSystem? particles;

    protected override void OnCreated()
    {
        base.OnCreated();
        particles = Get<ParticleSystem>();
        if (particles is null) this.Error("Missing particle system on {0}", Name);
    }

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay) =>
        SetTargetsActivated(isEnabled, isEnabled ? animationDelay + (particles.OrNull()?.StartLifetime.max ?? 0f) : animationDelay);

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
        if (!particles.Exists()) return;
        if (enabled) particles.Play(withChildren: true);
        else particles.Stop(withChildren: true, ParticleStop.StopEmitting);
    }

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        if (!particles.Exists()) return;
        particles.Stop(withChildren: true, ParticleStop.StopAndClear);
        if (!isEnabled) return;
        particles.PreWarm();
        particles.Play(withChildren: true);
    }
}
