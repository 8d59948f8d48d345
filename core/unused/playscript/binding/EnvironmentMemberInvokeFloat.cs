using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

/// <summary>Reads a float variable.</summary>
public sealed class EnvironmentMemberInvokeFloat(InvokePropertyTarget<float> target) : EnvironmentMemberInvoke<float>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
