/*
 * Reads the bool target anew at each Invoke, ignores the arguments and wraps the value.
 */
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

public sealed class EnvironmentMemberInvokeBool(InvokePropertyTarget<bool> target) : EnvironmentMemberInvoke<bool>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
