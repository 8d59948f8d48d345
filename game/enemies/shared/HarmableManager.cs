using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>Stores which objects are damaged when one of the scene's colliders is hit.</summary>
public sealed class HarmableManager : Component, IEnumerable<IHarmable>
{
    private static readonly Singleton<HarmableManager> Single =
        new(perScene: true, static manager => manager.Transform.SetParent(ManagerRoot.SceneRoot));

    private readonly Dictionary<IHarmable, List<Collider>> harmableToCollider = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<Collider, List<IHarmable>> colliderToHarmable = [];

    public static HarmableManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Registers an object that is damaged when one of the colliders is hit.</summary>
    public static void Add(IHarmable harmable, Collider[]? colliders)
    {
        if (colliders is null) return;
        var manager = Instance;
        foreach (var collider in colliders)
        {
            Connect(manager.colliderToHarmable, collider, harmable);
            Connect(manager.harmableToCollider, harmable, collider);
        }
    }

    /// <summary>Removes an object that returns to its pool. All others are removed with their scene.</summary>
    public static void Remove(IHarmable harmable)
    {
        if (Single.Current is not { } manager || !manager.harmableToCollider.Remove(harmable, out var colliders)) return;
        foreach (var collider in colliders)
        {
            // A new list, because an attack may be iterating over the old one.
            var others = new List<IHarmable>(manager.colliderToHarmable[collider]);
            others.Remove(harmable);
            manager.colliderToHarmable[collider] = others;
        }
    }

    /// <summary>
    /// Returns the objects damaged by a hit on this collider, or null if there are none. Callers must not change the list.
    /// </summary>
    public static List<IHarmable>? GetHarmables(Collider collider) => Instance.colliderToHarmable.GetValueOrDefault(collider);

    /// <summary>Whether the object has an enabled collider that can be hit. Burrowed rats and hidden spiders have none.</summary>
    public static bool HasBody(IHarmable harmable) =>
        Instance.harmableToCollider.GetValueOrDefault(harmable)
            ?.Exists(static collider => collider is { IsDestroyed: false, Enabled: true }) == true;

    public IEnumerator<IHarmable> GetEnumerator() => harmableToCollider.Keys.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected override void OnStart() => Single.Claim(this, "Harmable Managers");

    private static void Connect<TFrom, TTo>(Dictionary<TFrom, List<TTo>> map, TFrom from, TTo to) where TFrom : notnull
    {
        if (!map.TryGetValue(from, out var list)) map.Add(from, list = new List<TTo>(1));
        if (!list.Contains(to)) list.Add(to);
    }
}
