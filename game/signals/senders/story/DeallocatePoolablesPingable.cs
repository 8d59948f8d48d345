using Engine;
using QuenbyCore.Identifiable;

/// <summary>Returns all pooled objects of one type to their pool.</summary>
public sealed class DeallocatePoolablesPingable : StatelessPingable
{
    /// <summary>A component whose type determines which objects return to the pool.</summary>
    public Component target = null!;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.None) PoolManager.TryRequestDeallocation(target.GetType());
        else LogWrongTypeError(parameter);
    }
}
