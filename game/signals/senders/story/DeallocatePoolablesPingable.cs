using Engine;
using QuenbyCore.Identifiable;

/// <summary>Has all pooled things of one kind go back.</summary>
public sealed class DeallocatePoolablesPingable : StatelessPingable
{
    /// <summary>One of the kind.</summary>
    public Component target = null!;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.None) PoolManager.TryRequestDeallocation(target.GetType());
        else LogWrongTypeError(parameter);
    }
}
