using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

/// <summary>Reads a Boolean variable.</summary>
public sealed class EnvironmentMemberInvokeBool(InvokePropertyTarget<bool> target) : EnvironmentMemberInvoke<bool>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
