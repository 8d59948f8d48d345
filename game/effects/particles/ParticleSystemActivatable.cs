using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Runs particles while it is on. What hangs on it comes on when the first particles have lived
/// their life: lava has arrived below.</summary>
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
