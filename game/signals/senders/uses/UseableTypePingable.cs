/*
 * Sets the use type of targetUsable from the number in an Int ping; AppearPinged logs other
 * parameter types as errors.
 */
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Changes how the hero uses an object.</summary>
public sealed class UseableTypePingable : StatelessPingable
{
    public Useable? targetUsable;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Int) SetType(parameter.intParameter);
        else LogWrongTypeError(parameter);
    }

    public void SetType(int type)
    {
        // The cast checks nothing, so the number must belong to a UseType member. Without a
        // target, nothing happens.
        if (targetUsable.Exists()) targetUsable.SetUseType((UseType)type);
    }
}
