using Engine;
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

/// <summary>Reads a three-dimensional vector variable.</summary>
public sealed class EnvironmentMemberInvokeVector3(InvokePropertyTarget<Vector3> target) : EnvironmentMemberInvoke<Vector3>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
