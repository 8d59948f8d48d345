using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Copies scene objects with their children, components with their object, and data assets. References within the original are redirected
/// to the copy.
/// </summary>
public static class Copying
{
    private static readonly Stack<List<EngineObject>> FreeLists = new();

    /// <summary>Copies an object into the active scene, without a parent and with the original's local placement.</summary>
    public static T Copy<T>(this T original) where T : EngineObject => Copy(original, null);

    /// <summary>
    /// Copies an object below a parent. The copy gets the original's local position, rotation and scale or, with
    /// <paramref name="keepWorldPlacement"/>, these values in world space.
    /// </summary>
    public static T Copy<T>(this T original, Transform? parent, bool keepWorldPlacement = false) where T : EngineObject
    {
        var copy = Build(original);
        if (copy is SceneObject or Component) Place(ObjectOf(copy), parent, keepWorldPlacement);
        return copy;
    }

    /// <summary>Copies an object to a position and rotation in the world.</summary>
    public static T Copy<T>(this T original, Vector3 position, Quaternion rotation, Transform? parent = null) where T : EngineObject
    {
        var copy = Build(original);
        var root = ObjectOf(copy);
        if (parent is null)
        {
            (root.Transform.LocalPosition, root.Transform.LocalRotation) = (position, rotation);
            Place(root, null, keepWorldPlacement: false);
        }
        else if (root.Transform is RectTransform rectangle)
        {
            // A rectangle's position depends on its parent's, so it is applied after the parent is set.
            (rectangle.LocalPosition, rectangle.LocalRotation) = (position, rotation);
            rectangle.LocalScale = Vector3.Scale(rectangle.LocalScale, parent.WorldScale);
            Place(root, parent, keepWorldPlacement: true);
        }
        else
        {
            root.Transform.LocalPosition = parent.InverseTransformPoint(position);
            root.Transform.LocalRotation = Quaternion.Inverse(parent.Rotation) * rotation;
            Place(root, parent, keepWorldPlacement: false);
        }

        return copy;
    }

    /// <summary>Returns an inactive copy of a scene object, which isn't in any scene yet, or a finished copy of an asset.</summary>
    internal static T Build<T>(T original) where T : EngineObject
    {
        ArgumentNullException.ThrowIfNull(original);
        if (original is DataAsset asset) return (T)(EngineObject)CopyAsset(asset);
        var originals = FreeLists.Count > 0 ? FreeLists.Pop() : [];
        try
        {
            // All objects are created before any fields are copied, because references can point anywhere within the hierarchy.
            CopyHierarchy(ObjectOf(original), null, originals);
            foreach (var from in originals)
            {
                if (from is not Component) continue;
                var to = from.CopyInProgress!;
                FieldCopier.Copy(from, to);
                AbsentFields.Fill(to);
            }

            return (T)original.CopyInProgress!;
        }
        finally
        {
            foreach (var from in originals) from.CopyInProgress = null;
            originals.Clear();
            FreeLists.Push(originals);
        }
    }

    /// <summary>
    /// Moves a new hierarchy to its parent or into the active scene. If the scene is running, the creation callbacks are called
    /// immediately.
    /// </summary>
    private static void Place(SceneObject root, Transform? parent, bool keepWorldPlacement)
    {
        if (parent is null) Scenes.MoveInto(root, Scenes.ForNewObjects);
        else root.Transform.SetParent(parent, keepWorldPlacement);
    }

    private static SceneObject ObjectOf(EngineObject thing) => thing switch
    {
        SceneObject sceneObject => sceneObject,
        Component component => component.Object,
        _ => throw new ArgumentException($"{thing} cannot be copied. Only scene objects, components and data assets can."),
    };

    private static void CopyHierarchy(SceneObject from, Transform? parent, List<EngineObject> originals)
    {
        var to = new SceneObject(from.Name, from.Transform.GetType(), scene: null);
        to.SetUp(parent, from.Tag, from.Layer, from.ActiveSelf);
        to.Transform.SetUp(from.Transform.LocalPosition, from.Transform.LocalRotation, from.Transform.LocalScale);
        Note(from, to, originals);
        Note(from.Transform, to.Transform, originals);
        foreach (var component in from.ComponentList)
        {
            // Skips components that were destroyed individually. If the whole object was destroyed, its components can still be copied
            // until the end of the frame.
            if (component is Transform || component.IsDestroyed != from.IsDestroyed) continue;
            Note(component, to.AddBare(component.GetType(), component.Enabled), originals);
        }

        foreach (var child in from.Transform.ChildList)
            if (child.IsDestroyed == from.IsDestroyed) CopyHierarchy(child.Object, to.Transform, originals);
    }

    private static void Note(EngineObject from, EngineObject to, List<EngineObject> originals)
    {
        from.CopyInProgress = to;
        originals.Add(from);
    }

    private static DataAsset CopyAsset(DataAsset original)
    {
        var copy = (DataAsset)Fields.Create(original.GetType());
        copy.Name = original.Name;
        FieldCopier.Copy(original, copy);
        AbsentFields.Fill(copy);
        copy.OnLoaded();
        return copy;
    }
}
