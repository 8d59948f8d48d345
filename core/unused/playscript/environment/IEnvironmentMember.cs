using System;

namespace QuenbyCore.PlayScript;

/// <summary>What a name of an expression stands for: a constant, a variable or a function.</summary>
public interface IEnvironmentMember : IEquatable<IEnvironmentMember>
{
    string Name { get; }
    string? Description { get; }

    /// <summary>Where it comes from, to be read by people.</summary>
    string Origin { get; }
    PlayScriptValueType ReturnType { get; }

    /// <summary>Nothing for a member without parameters.</summary>
    PlayScriptParameterList? Parameters { get; }

    int? GetDistance(string name, PlayScriptParameterList? parameters);

    /// <summary>How well arguments fit: 0 is exactly, nothing is not at all.</summary>
    int? GetDistance(PlayScriptParameterList? parameters);
    PlayScriptValue Invoke(PlayScriptParameterValueList? parameters);
}
