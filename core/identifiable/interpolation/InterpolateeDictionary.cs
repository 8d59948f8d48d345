using System.Collections;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Identifiable;

public sealed class InterpolateeDictionary : IInterpolateeCollection, IEnumerable<KeyValuePair<int, IInterpolatee>>
{
    private readonly Dictionary<int, IInterpolatee> interpolatees = [];

    public IInterpolatee this[int id] => interpolatees[id];

    /// <summary>Throws if the ID is already in use.</summary>
    public void Add(int id, IInterpolatee interpolatee) => interpolatees.Add(id, interpolatee);

    public bool ContainsId(int id) => interpolatees.ContainsKey(id);
    public bool TryGetInterpolatee(int id, [NotNullWhen(true)] out IInterpolatee? interpolatee) =>
        interpolatees.TryGetValue(id, out interpolatee);
    public IEnumerator<KeyValuePair<int, IInterpolatee>> GetEnumerator() => interpolatees.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
