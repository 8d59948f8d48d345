using System;

namespace Engine;

/// <summary>
/// Creates templates: objects outside every scene, which can be read but get no callbacks. <see cref="Copying"/> creates active objects
/// from them.
/// </summary>
public static class Templates
{
    /// <summary>
    /// Runs a function that builds a template, and removes the returned object or component from the scene together with its whole
    /// hierarchy.
    /// </summary>
    public static T Make<T>(Func<T> build) where T : EngineObject
    {
        T made = null!;
        Scenes.Fill(new Scene("Templates"), () => made = build());
        var root = made is Component component ? component.Transform.Root.Object : (SceneObject)(EngineObject)made;
        Scenes.MoveInto(root, null);
        ShaderWarmUp.Note(root);
        return made;
    }
}
