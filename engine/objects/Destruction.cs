using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Destroys objects in two steps: they are marked as destroyed immediately, and removed at the end of the frame after their callbacks.
/// </summary>
internal static class Destruction
{
    /// <summary>
    /// Maximum number of rounds for destroying an object. Destroy callbacks can add new children or components to the object, which are
    /// destroyed in the next round.
    /// </summary>
    private const int MostRounds = 8;

    private static readonly List<EngineObject> Marked = [];
    private static bool running;

    static Destruction() => CleanStart.Register(() =>
    {
        Marked.Clear();
        running = false;
    });

    public static void Mark(Component component)
    {
        if (component.IsDestroyed) return;
        if (component is Transform)
        {
            EngineLog.Error("A Transform can't be removed from its object. Destroy the whole object instead.", component);
            return;
        }

        component.MarkDestroyed();
        Marked.Add(component);
    }

    public static void Mark(SceneObject root)
    {
        if (root.IsDestroyed) return;
        Spread(root);
        Marked.Add(root);
    }

    /// <summary>
    /// Called when an object that is marked as destroyed is moved out of a destroyed parent, because it must now be removed separately.
    /// </summary>
    public static void MarkDetached(SceneObject root) => Marked.Add(root);

    /// <summary>Calls the destroy callbacks of all marked objects, including those destroyed meanwhile, and removes them.</summary>
    public static void Run()
    {
        if (running || Marked.Count == 0) return;
        running = true;
        for (var i = 0; i < Marked.Count; i++)
        {
            if (Marked[i] is Component component) EndAlone(component);
            else EndWithHierarchy((SceneObject)Marked[i]);
        }

        Marked.Clear();
        running = false;
    }

    /// <summary>Marks an object and its children as destroyed. Returns false if all already were.</summary>
    private static bool Spread(SceneObject at)
    {
        var isNew = !at.IsDestroyed;
        at.MarkDestroyed();
        foreach (var component in at.ComponentList)
        {
            isNew |= !component.IsDestroyed;
            component.MarkDestroyed();
        }

        foreach (var child in at.Transform.ChildList) isNew |= Spread(child.Object);
        return isNew;
    }

    private static void EndAlone(Component component)
    {
        if (component.IsGone) return;
        Activation.Refresh(component);
        End(component);
        component.Object.Detach(component);
        component.Leave();
    }

    private static void EndWithHierarchy(SceneObject root)
    {
        if (root.IsGone) return;
        // Objects may have been added below the root after it was marked, even by its own destroy callbacks. These objects are marked here,
        // so that they are destroyed, too.
        Spread(root);
        var rounds = 0;
        do
        {
            Disable(root);
            EndAll(root);
        }
        while (Spread(root) && ++rounds < MostRounds);

        var parent = root.Transform.Parent;
        if (parent is null) root.Scene?.RemoveRoot(root);
        else parent.ChildList.Remove(root.Transform);
        Leave(root);
        if (parent.Exists()) Activation.ChildrenChanged(parent);
    }

    private static void Disable(SceneObject at)
    {
        for (var i = 0; i < at.ComponentList.Count; i++) Activation.Refresh(at.ComponentList[i]);
        for (var i = 0; i < at.Transform.ChildCount; i++) Disable(at.Transform.GetChild(i).Object);
    }

    private static void EndAll(SceneObject at)
    {
        for (var i = 0; i < at.ComponentList.Count; i++) End(at.ComponentList[i]);
        for (var i = 0; i < at.Transform.ChildCount; i++) EndAll(at.Transform.GetChild(i).Object);
    }

    private static void End(Component component)
    {
        if (component.life.Indexed) component.Object.Scene?.Index.NoteEnd();
        component.life.Indexed = false;
        if (!component.life.Created) return;
        component.life.Created = false;
        Routines.StopAll(component);
        Passes.Forget(component);
        Guard.Call(component, static c => c.OnDestroyed());
        Encounters.ListenerChanged(component);
    }

    private static void Leave(SceneObject at)
    {
        foreach (var child in at.Transform.ChildList) Leave(child.Object);
        foreach (var component in at.ComponentList) component.Leave();
        at.Leave();
    }
}
