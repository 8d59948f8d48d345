/*
 * Holds what named members of an expression environment have in common and leaves the parameters,
 * return type and call to subclasses. Overload selection can compare the GetDistance results of
 * several members, where 0 is an exact match and null is none. Matching, equality and hashing go
 * through the static helpers of PlayScriptParameterList, which accept null lists.
 */
using System;

namespace QuenbyCore.PlayScript;

/// <summary>Base class of environment members. Members with the same name, type and parameters are equal.</summary>
public abstract class EnvironmentMember(string name, string origin, string? description) : IEnvironmentMember
{
    public virtual string Name { get; } = name;
    public virtual string? Description { get; } = description;
    public virtual string Origin { get; } = origin;
    public abstract PlayScriptValueType ReturnType { get; }
    public abstract PlayScriptParameterList? Parameters { get; }
    public int ParameterCount => PlayScriptParameterList.GetParameterCount(Parameters);

    public virtual int? GetDistance(string name, PlayScriptParameterList? parameters) => name == Name ? GetDistance(parameters) : null;
    public virtual int? GetDistance(PlayScriptParameterList? parameters) => PlayScriptParameterList.GetDistance(Parameters, parameters);
    public abstract PlayScriptValue Invoke(PlayScriptParameterValueList? parameters);

    public virtual bool Equals(IEnvironmentMember? other) =>
        other is not null && Name == other.Name && ReturnType == other.ReturnType
            && PlayScriptParameterList.Equals(Parameters, other.Parameters);

    public override bool Equals(object? obj) => Equals(obj as IEnvironmentMember);
    /// <summary>
    /// Uses the same three values as Equals, so that equal members get equal hashes even if one has
    /// a null and the other an empty parameter list.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(Name, ReturnType, PlayScriptParameterList.GetHashCode(Parameters));

    public override string ToString() =>
        $"{Name}{(ParameterCount == 0 ? "" : $"({EnvironmentException.GetParameterTypesString(Parameters)})")} : {ReturnType}";
}
