using Engine;

namespace QuenbyCore.Managers.ObjectPool;

public sealed partial class ObjectPoolManager
{
    /// <summary>Fetches a copy of the template, without changing the copy's position.</summary>
    public static T? Fetch<T>(T? template) where T : EngineObject
    {
        if (!template.Exists()) return null;
        var copy = managerInstance.GetInstance(KeyOf(template));
        return copy as T ?? (copy as SceneObject)?.Get<T>();
    }

    /// <summary>
    /// Fetches a copy of the template and places it in world space or relative to the parent. In the second case, the copy also gets the
    /// template's scale.
    /// </summary>
    public static SceneObject? Fetch(SceneObject? template, Vector3 position, Quaternion rotation, bool useWorldSpace, Transform? parent)
    {
        if (!template.Exists()) return null;
        var copy = (SceneObject)managerInstance.GetInstance(template);
        var transform = copy.Transform;
        transform.SetParent(parent);
        if (useWorldSpace)
        {
            transform.SetPlacement(position, rotation);
            return copy;
        }

        transform.LocalPosition = position;
        transform.LocalRotation = rotation;
        transform.LocalScale = template.Transform.LocalScale;
        return copy;
    }

    public static SceneObject? Fetch(SceneObject? template, Vector3 position, bool useWorldSpace, Transform? parent) =>
        template.Exists() ? Fetch(template, position, template.Transform.LocalRotation, useWorldSpace, parent) : null;

    public static SceneObject? Fetch(SceneObject? template, Transform? parent, bool useWorldSpace = false) =>
        template.Exists() ? Fetch(template, template.Transform.LocalPosition, useWorldSpace, parent) : null;

    public static T? Fetch<T>(T? template, Vector3 position, Quaternion rotation, bool useWorldSpace, Transform? parent)
        where T : Component =>
        template.Exists() ? Fetch(template.Object, position, rotation, useWorldSpace, parent)?.Get<T>() : null;

    public static T? Fetch<T>(T? template, Vector3 position, bool useWorldSpace, Transform? parent) where T : Component =>
        template.Exists() ? Fetch(template.Object, position, useWorldSpace, parent)?.Get<T>() : null;

    public static T? Fetch<T>(T? template, Transform? parent, bool useWorldSpace = false) where T : Component =>
        template.Exists() ? Fetch(template.Object, parent, useWorldSpace)?.Get<T>() : null;

    /// <summary>
    /// Puts a copy back into its pool at the end of the frame. An object that doesn't come from a pool is destroyed, and the method returns
    /// false.
    /// </summary>
    public static bool Release(EngineObject? released) => managerInstance.QueueReleasedInstances(released);

    public static bool Release(IPoolable? released) => Release(released as EngineObject);

    /// <summary>Destroys all copies and removes all pools.</summary>
    public static void ClearAll() => managerInstance.ClearAllInternal();
}
