using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Identifiable;

/// <summary>The interpolated properties of a component, by numeric ID.</summary>
public interface IInterpolateeCollection
{
    IInterpolatee this[int id] { get; }
    bool ContainsId(int id);
    bool TryGetInterpolatee(int id, [NotNullWhen(true)] out IInterpolatee? interpolatee);
}
