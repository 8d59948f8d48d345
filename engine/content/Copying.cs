using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Copies scene objects with all below them, components with their object, and data assets.
/// References inside point into the copy.</summary>
public static class Copying
{
    private static readonly Stack<List<EngineObject>> FreeLists = new();

    /// <summary>The copy lies in the active scene, without a parent, with the original's local placement.</summary>
    public static T Copy<T>(this T original) where T : EngineObject => Copy(original, null);

    /// <summary>The copy lies under a parent with the original's local placement, or stays where it would stand without a parent.</summary>
    public static T Copy<T>(this T original, Transform? parent, bool keepWorldPlacement = false) where T : EngineObject
    {
        var copy = Build(original);
        if (copy is SceneObject or Component) Place(ObjectOf(copy), parent, keepWorldPlacement);
        return copy;
    }

    /// <summary>The copy appears at a place in the world.</summary>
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
            // Rectangles hang from their parent's, so they can take their place only under it.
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

    /// <summary>A copy that lies outside every scene and sleeps, or the whole copy of an asset.</summary>
    internal static T Build<T>(T original) where T : EngineObject
    {
        ArgumentNullException.ThrowIfNull(original);
        if (original is DataAsset asset) return (T)(EngineObject)CopyAsset(asset);
        var originals = FreeLists.Count > 0 ? FreeLists.Pop() : [];
        try
        {
            // First everything is there, then the fields are copied: references may lead anywhere inside.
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

    /// <summary>Puts a sleeping hierarchy into its parent's or the active scene; if that is awake, its life begins in this call.</summary>
    private static void Place(SceneObject root, Transform? parent, bool keepWorldPlacement)
    {
        if (parent is null) Scenes.MoveInto(root, Scenes.ForNewObjects);
        else root.Transform.SetParent(parent, keepWorldPlacement);
    }

    private static SceneObject ObjectOf(EngineObject thing) => thing switch
    {
        SceneObject sceneObject => sceneObject,
        Component component => component.Object,
        _ => throw new ArgumentException($"{thing} is neither a scene object, nor a component, nor a data asset, and cannot be copied."),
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
            // What has been destroyed alone is as good as gone; a destroyed object is still copied whole until the frame ends.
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
