/*
 * Reads the Vector4 target anew at each Invoke, ignores the arguments and wraps the value.
 */
using Engine;
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

public sealed class EnvironmentMemberInvokeVector4(InvokePropertyTarget<Vector4> target) : EnvironmentMemberInvoke<Vector4>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
