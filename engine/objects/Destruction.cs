using System.Collections.Generic;

namespace Engine;

/// <summary>What was destroyed is marked at once and goes at the frame's end, callbacks first.</summary>
internal static class Destruction
{
    private static readonly List<EngineObject> Marked = [];

    static Destruction() => CleanStart.Register(Marked.Clear);

    public static void Mark(Component component)
    {
        if (component.IsDestroyed) return;
        if (component is Transform)
        {
            EngineLog.Error("A transform goes only with its object.", component);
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

    /// <summary>Phase 11: runs the callbacks of all that is marked, also of what they destroy in turn.</summary>
    public static void Run()
    {
        for (var i = 0; i < Marked.Count; i++)
        {
            switch (Marked[i])
            {
                case Component component:
                    End(component);
                    component.Object.Detach(component);
                    break;
                case SceneObject sceneObject:
                    EndHierarchy(sceneObject);
                    var parent = sceneObject.Transform.Parent;
                    if (parent is null) sceneObject.Scene?.RemoveRoot(sceneObject);
                    else parent.RemoveChild(sceneObject.Transform);
                    if (parent.Exists()) Activation.ChildrenChanged(parent);
                    break;
            }
        }

        Marked.Clear();
    }

    private static void Spread(SceneObject at)
    {
        at.MarkDestroyed();
        foreach (var component in at.Components) component.MarkDestroyed();
        foreach (var child in at.Transform.Children)
            if (!child.Object.IsDestroyed) Spread(child.Object);
    }

    private static void EndHierarchy(SceneObject at)
    {
        for (var i = 0; i < at.Components.Count; i++) End(at.Components[i]);
        for (var i = 0; i < at.Transform.ChildCount; i++) EndHierarchy(at.Transform.GetChild(i).Object);
    }

    private static void End(Component component)
    {
        if (!component.life.Created) return;
        Activation.Refresh(component);
        component.life.Created = false;
        Routines.StopAll(component);
        Finder.Remove(component);
        Guard.Call(component, static c => c.OnDestroyed());
    }
}
