using System;

namespace QuenbyCore.PlayScript;

/// <summary>Adds a static member to the library that is available to all expressions.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method)]
public sealed class EnvironmentMemberAttribute(string @namespace, string description = "") : Attribute
{
    /// <summary>The full path with the member's name, such as "Math/Scalar/PI".</summary>
    public string Namespace { get; } = @namespace;
    public string Description { get; } = description;
}
