using System;

namespace QuenbyCore.PlayScript;

/// <summary>Puts a static member into the library that all expressions can be given.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method)]
public sealed class EnvironmentMemberAttribute(string @namespace, string description = "") : Attribute
{
    /// <summary>The whole path, the member's own name last: "Math/Scalar/PI".</summary>
    public string Namespace { get; } = @namespace;
    public string Description { get; } = description;
}
