/*
 * Reads the int target anew at each Invoke, ignores the arguments and wraps the value.
 */
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

public sealed class EnvironmentMemberInvokeInt(InvokePropertyTarget<int> target) : EnvironmentMemberInvoke<int>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
