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

    public override void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        if (parameter.parameterType == PingParameterType.None) base.Ping(sender, parameter, animationDelay, index);
        else LogWrongTypeError(parameter);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.None) PoolManager.Allocate(particles, (positionTransform.OrNull() ?? Transform).Position)?.Play();
        else LogWrongTypeError(parameter);
    }

    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
