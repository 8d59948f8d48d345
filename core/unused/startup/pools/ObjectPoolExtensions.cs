/*
 * Lets callers fetch and release pooled objects with method syntax, passing the work to
 * ObjectPoolManager. As extension methods, they can be called on a null template, for which the
 * fetching methods return null. The IPoolable version takes a detour: it fetches a copy of the
 * Self object and then looks for the interface on that copy.
 */
using Engine;

namespace QuenbyCore.Managers.ObjectPool;

public static class ObjectPoolExtensions
{
    public static T? Fetch<T>(this T? template) where T : EngineObject => ObjectPoolManager.Fetch(template);
    public static IPoolable? Fetch(this IPoolable? poolable) => FetchSelf(ObjectPoolManager.Fetch(poolable?.Self));

    public static SceneObject? Fetch(this SceneObject? template, Vector3 position, Quaternion rotation, bool useWorldSpace,
        Transform? parent) =>
        ObjectPoolManager.Fetch(template, position, rotation, useWorldSpace, parent);

    public static SceneObject? Fetch(this SceneObject? template, Vector3 position, bool useWorldSpace, Transform? parent) =>
        ObjectPoolManager.Fetch(template, position, useWorldSpace, parent);
    /// <summary>
    /// The copy gets the template's local position and rotation, which by default apply relative to
    /// the parent.
    /// </summary>
    public static SceneObject? Fetch(this SceneObject? template, Transform? parent, bool useWorldSpace = false) =>
        ObjectPoolManager.Fetch(template, parent, useWorldSpace);

    public static T? Fetch<T>(this T? template, Vector3 position, Quaternion rotation, bool useWorldSpace, Transform? parent)
        where T : Component =>
        ObjectPoolManager.Fetch(template, position, rotation, useWorldSpace, parent);

    public static T? Fetch<T>(this T? template, Vector3 position, bool useWorldSpace, Transform? parent) where T : Component =>
        ObjectPoolManager.Fetch(template, position, useWorldSpace, parent);
    public static T? Fetch<T>(this T? template, Transform? parent, bool useWorldSpace = false) where T : Component =>
        ObjectPoolManager.Fetch(template, parent, useWorldSpace);
    public static bool Release(this EngineObject? released) => ObjectPoolManager.Release(released);

    /// <summary>
    /// The copy may implement the interface itself or be a SceneObject that carries it, so the cast
    /// comes first and the search second. Null stays null.
    /// </summary>
    private static IPoolable? FetchSelf(EngineObject? copy) => copy as IPoolable ?? (copy as SceneObject)?.Get<IPoolable>();
}
