using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

/// <summary>Adds the invokable variables of objects to an environment.</summary>
public static class EnvironmentExtensions
{
    private static readonly Type[] ReadableTypes = [typeof(bool), typeof(int), typeof(float), typeof(Vector2), typeof(Vector3),
        typeof(Vector4)];

    /// <summary>Returns false if the object has no readable variables.</summary>
    public static bool AddInvokable(this QuenbyCore.PlayScript.Environment environment, EngineObject invokable)
    {
        var any = false;
        foreach (var type in ReadableTypes) any |= environment.Add(GetAttributes(invokable, type));
        return any;
    }

    public static IEnumerable<EnvironmentMember> GetAttributes(EngineObject target, Type returnType)
    {
        // The types must be equal. Vector types can be converted into each other, so a variable would otherwise match several types and be
        // ambiguous.
        foreach (var variable in InvokableAttribute.GetVariableAttributes(target.GetType(), returnType, VariableAccess.Read))
            if (variable.VariableType == returnType)
                yield return EnivonrmentMemberInvokeUtility.Create(target, variable.Attribute.Name,
                    PlayScriptValueTypeUtility.GetAssigneeType(returnType));
    }
}
