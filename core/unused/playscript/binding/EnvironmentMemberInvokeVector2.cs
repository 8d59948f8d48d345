/*
 * Reads the Vector2 target anew at each Invoke, ignores the arguments and wraps the value.
 */
using Engine;
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

public sealed class EnvironmentMemberInvokeVector2(InvokePropertyTarget<Vector2> target) : EnvironmentMemberInvoke<Vector2>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
