using System;

namespace Engine;

/// <summary>Makes objects that lie outside every scene: their fields and components can be read, no callback runs, and
/// <see cref="Copying"/> brings them to life.</summary>
public static class Templates
{
    /// <summary>Runs the builder and takes the hierarchy of what it answers, an object or a component, out of the world.</summary>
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
