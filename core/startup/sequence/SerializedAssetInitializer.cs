using System;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>An entry in the list of start-up steps.</summary>
[Serializable]
public struct SerializedAssetInitializer(string assemblyQualifiedTypeName, bool enabled) : IEquatable<Type>
{
    public bool enabled = enabled;

    /// <summary>Type name with namespace and assembly: "Game.Step, Module".</summary>
    public string? assemblyQualifiedTypeName = assemblyQualifiedTypeName;

    public SerializedAssetInitializer(Type type, bool enabled) : this(TypeLookup.NameOf(type), enabled)
    {
    }

    /// <summary>The type, or null if the game's assemblies don't contain it.</summary>
    public readonly Type? Type => assemblyQualifiedTypeName is null ? null : TypeLookup.Find(assemblyQualifiedTypeName);

    public readonly IAssetInitializer? CreateInstance() => Activator.CreateInstance(Type!) as IAssetInitializer;
    public readonly bool Equals(Type? other) => Type == other;
    public override readonly bool Equals(object? other) =>
        other is SerializedAssetInitializer entry && entry.enabled == enabled
            && entry.assemblyQualifiedTypeName == assemblyQualifiedTypeName;
    public override readonly int GetHashCode() => Type?.GetHashCode() ?? 0;
}
