using System;
using Engine;

/// <summary>Named parent objects for objects created in code, for example "VisualTrail" or "Orbs/Used".</summary>
public sealed class TransformManager : Component
{
    private static readonly Singleton<TransformManager> Single = new(perScene: true, static manager => manager.Initialize());

    public static TransformManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    /// <summary>The object at which all paths start.</summary>
    public Transform Root => Transform;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Moves an object under the parent with the given path. Missing parents are created.</summary>
    public static void Add(Transform transform, string path = "", bool worldPositionStays = true) =>
        transform.SetParent(Instance.GetCreateObject(path), worldPositionStays);

    public static void Add(Transform transform, bool worldPositionStays) => Add(transform, "", worldPositionStays);

    /// <summary>Destroys the parent object with the given path and everything in it. Returns false if it doesn't exist.</summary>
    public static bool Remove(string path)
    {
        if (Instance.GetObject(path) is not { } place) return false;
        place.Object.Destroy();
        return true;
    }

    public Transform? GetObject(string path) => Walk(path, create: false);
    public Transform GetCreateObject(string path) => Walk(path, create: true)!;

    protected override void OnStart() => Single.Claim(this, "GameObject Managers");

    private static Transform? FindChild(Transform parent, ReadOnlySpan<char> name)
    {
        for (var i = 0; i < parent.ChildCount; i++)
            if (name.Equals(parent.GetChild(i).Name, StringComparison.InvariantCultureIgnoreCase)) return parent.GetChild(i);
        return null;
    }

    private Transform? Walk(string path, bool create)
    {
        var place = Transform;
        foreach (var part in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan(part);
            if (name.IsEmpty || name is ".") continue;
            var next = FindChild(place, name);
            if (next is null)
            {
                if (!create) return null;
                next = new SceneObject(name.ToString()).Transform;
                next.SetParent(place, keepWorldPlacement: false);
            }

            place = next;
        }

        return place;
    }

    private void Initialize() => Transform.SetParent(ManagerRoot.SceneRoot);
}
