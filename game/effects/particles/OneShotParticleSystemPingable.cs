using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Plays a burst from the pool each time the level asks for it.</summary>
public sealed class OneShotParticleSystemPingable : PingableStateBehaviour
{
    public OneShotParticles particles = null!;

    /// <summary>Where; here, unless another place is set.</summary>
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

    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
