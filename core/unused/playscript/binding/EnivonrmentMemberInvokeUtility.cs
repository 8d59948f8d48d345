/*
 * Builds the pair of objects that lets an expression read an invokable variable: a typed target
 * that does the reading, and a member that wraps its value.
 */
using System;
using Engine;
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

/// <summary>Creates environment members that read invokable variables.</summary>
public static class EnivonrmentMemberInvokeUtility
{
    /// <summary>
    /// The return type must fit the variable's own type, because it selects the T with which the
    /// target reads. Float, for example, gives an EnvironmentMemberInvokeFloat over an
    /// InvokeFloatPropertyTarget. Vector4 uses the generic target directly, and a type without a
    /// case throws.
    /// </summary>
    public static EnvironmentMember Create(EngineObject target, string invokable, PlayScriptValueType returnType) => returnType switch
    {
        PlayScriptValueType.Bool =>
            new EnvironmentMemberInvokeBool(new InvokeBoolPropertyTarget { target = target, invokable = invokable }),
        PlayScriptValueType.Int => new EnvironmentMemberInvokeInt(new InvokeIntPropertyTarget { target = target, invokable = invokable }),
        PlayScriptValueType.Float =>
            new EnvironmentMemberInvokeFloat(new InvokeFloatPropertyTarget { target = target, invokable = invokable }),
        PlayScriptValueType.Vector2 =>
            new EnvironmentMemberInvokeVector2(new InvokeVector2PropertyTarget { target = target, invokable = invokable }),
        PlayScriptValueType.Vector3 =>
            new EnvironmentMemberInvokeVector3(new InvokeVector3PropertyTarget { target = target, invokable = invokable }),
        PlayScriptValueType.Vector4 =>
            new EnvironmentMemberInvokeVector4(new InvokePropertyTarget<Vector4> { target = target, invokable = invokable }),
        _ => throw new NotSupportedException($"EnvironmentMember does not support type {returnType}"),
    };
}
