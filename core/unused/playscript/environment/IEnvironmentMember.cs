using System;

namespace QuenbyCore.PlayScript;

/// <summary>The meaning of a name in an expression: a constant, variable or function.</summary>
public interface IEnvironmentMember : IEquatable<IEnvironmentMember>
{
    string Name { get; }
    string? Description { get; }

    /// <summary>A readable description of where the member comes from.</summary>
    string Origin { get; }
    PlayScriptValueType ReturnType { get; }

    /// <summary>The parameters; null if there are none.</summary>
    PlayScriptParameterList? Parameters { get; }

    int? GetDistance(string name, PlayScriptParameterList? parameters);

    /// <summary>Returns how many arguments must be converted to match the parameters, or null if they don't match.</summary>
    int? GetDistance(PlayScriptParameterList? parameters);
    PlayScriptValue Invoke(PlayScriptParameterValueList? parameters);
}
