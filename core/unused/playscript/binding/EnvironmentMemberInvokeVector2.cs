using Engine;
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

/// <summary>Reads a two-dimensional vector variable.</summary>
public sealed class EnvironmentMemberInvokeVector2(InvokePropertyTarget<Vector2> target) : EnvironmentMemberInvoke<Vector2>(target)
{
    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters) => new(Target.Get());
}
