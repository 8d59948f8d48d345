using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Identifiable;

/// <summary>What can be driven about a component, by small numbers.</summary>
public interface IInterpolateeCollection
{
    IInterpolatee this[int id] { get; }
    bool ContainsId(int id);
    bool TryGetInterpolatee(int id, [NotNullWhen(true)] out IInterpolatee? interpolatee);
}
