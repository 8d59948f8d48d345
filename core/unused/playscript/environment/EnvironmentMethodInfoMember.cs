/*
 * Lets expressions call a .NET method through reflection. The parameter types are translated once
 * at construction for overload selection, and Invoke copies the argument values into a shared
 * buffer and wraps the result. The argument count must equal the parameter count, which a non-null
 * GetDistance confirms.
 */
using System;
using System.Reflection;

namespace QuenbyCore.PlayScript;

public sealed class EnvironmentMethodInfoMember(string name, string origin, string? description, MethodInfo method, object? target)
    : EnvironmentMemberInfoMember(name, origin, description, method.IsStatic ? null : target)
{
    private readonly PlayScriptParameterTypeList? parameterTypes = GetParameterTypes(method);

    /// <summary>Reused by all calls.</summary>
    private object?[]? parameterBuffer;

    public override MemberInfo MemberInfo => method;
    public override Type InternalReturnType => method.ReturnType;
    public override PlayScriptParameterList? Parameters => parameterTypes;

    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters)
    {
        // Arguments arrive already evaluated: in Max(1, Max(2, 3)) the inner call has finished
        // before the outer one fills the buffer.
        parameterBuffer ??= new object?[ParameterCount];
        for (var i = 0; i < PlayScriptParameterList.GetParameterCount(parameters); i++) parameterBuffer[i] = parameters![i].Value;
        // Invoke converts integer arguments to float parameters itself.
        return new PlayScriptValue(method.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, parameterBuffer, null));
    }

    private static PlayScriptParameterTypeList? GetParameterTypes(MethodInfo method)
    {
        var parameters = method.GetParameters();
        // Null stands for no parameters, as IEnvironmentMember.Parameters requires.
        return parameters.Length == 0
            ? null
            : new PlayScriptParameterTypeList(Array.ConvertAll(parameters,
                static parameter => PlayScriptValueTypeUtility.GetAssignerType(parameter.ParameterType)));
    }
}
