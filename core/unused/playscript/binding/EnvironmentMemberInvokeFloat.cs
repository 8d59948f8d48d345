/*
 * Reads the float target anew at each Invoke, ignores the arguments and wraps the value.
 */
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

public sealed class EnvironmentMemberInvokeFloat(InvokePropertyTarget<float> target) : EnvironmentMemberInvoke<float>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
