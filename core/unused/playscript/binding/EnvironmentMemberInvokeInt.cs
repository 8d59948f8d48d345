using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

/// <summary>Reads an integer variable.</summary>
public sealed class EnvironmentMemberInvokeInt(InvokePropertyTarget<int> target) : EnvironmentMemberInvoke<int>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
