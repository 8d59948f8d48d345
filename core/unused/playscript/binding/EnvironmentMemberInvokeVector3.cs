/*
 * Reads the Vector3 target anew at each Invoke, ignores the arguments and wraps the value.
 */
using Engine;
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

public sealed class EnvironmentMemberInvokeVector3(InvokePropertyTarget<Vector3> target) : EnvironmentMemberInvoke<Vector3>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
