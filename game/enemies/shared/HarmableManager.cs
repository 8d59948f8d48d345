using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>Knows who is hurt when one of a scene's colliders is hit.</summary>
public sealed class HarmableManager : Component, IEnumerable<IHarmable>
{
    private static readonly Singleton<HarmableManager> Single =
        new(perScene: true, static manager => manager.Transform.SetParent(ManagerRoot.SceneRoot));

    private readonly Dictionary<IHarmable, List<Collider>> harmableToCollider = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<Collider, List<IHarmable>> colliderToHarmable = [];

    public static HarmableManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Who hits one of these colliders hits this.</summary>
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

    /// <summary>For what goes back to its pool; all else is forgotten together with its scene.</summary>
    public static void Remove(IHarmable harmable)
    {
        if (Single.Current is not { } manager || !manager.harmableToCollider.Remove(harmable, out var colliders)) return;
        foreach (var collider in colliders)
        {
            // A new list: whoever strikes may still be walking through the old one when somebody falls.
            var others = new List<IHarmable>(manager.colliderToHarmable[collider]);
            others.Remove(harmable);
            manager.colliderToHarmable[collider] = others;
        }
    }

    /// <summary>Those whom a hit on this collider reaches; nothing if it belongs to nobody. Only to be read.</summary>
    public static List<IHarmable>? GetHarmables(Collider collider) => Instance.colliderToHarmable.GetValueOrDefault(collider);

    /// <summary>Whether a blow could meet it anywhere: what is below the ground or up its thread has no body there.</summary>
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
