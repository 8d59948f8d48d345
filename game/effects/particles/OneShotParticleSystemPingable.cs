/*
 * OnStart prepares one burst in the pool. Each ping then takes a burst, moves it to the chosen
 * position and plays it, and the burst returns itself to the pool when it is over.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Plays a pooled burst of particles at each ping.</summary>
public sealed class OneShotParticleSystemPingable : PingableStateBehaviour
{
    public OneShotParticles particles = null!;

    /// <summary>Defaults to this object's position.</summary>
    public Transform? positionTransform;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override void OnStart()
    {
        base.OnStart();
        PoolManager.PreAllocate(particles, 1);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        PoolManager.Allocate(particles, (positionTransform.OrNull() ?? Transform).Position)?.Play();

    /// <summary>
    /// Reads nothing, just as GetState writes nothing: the state type declares that there is no
    /// state to save.
    /// </summary>
    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
