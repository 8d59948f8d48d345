using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Has the card prepare every shader of a level behind its curtain. Drivers finish a program when something is drawn with it for the first
/// time, which would stop a fight for up to a sixth of a second.
/// </summary>
internal static class ShaderWarmUp
{
    private static readonly List<SceneObject> Waiting = [];

    static ShaderWarmUp() => CleanStart.Register(Waiting.Clear);

    /// <summary>Something new can be shown from now on: a scene's root, or a template with all that will be copied.</summary>
    public static void Note(SceneObject root)
    {
        if (GameLoop.Host.Window is not null) Waiting.Add(root);
    }

    /// <summary>Before a picture: prepares what has been noted since the last one.</summary>
    public static void Run()
    {
        if (Waiting.Count == 0) return;
        var target = TemporaryTextures.Get(4, 4, 24, TextureFormat.RgbaHalf);
        Drawing.Present = new PictureContext { Target = target };
        Drawing.Present.Begin(FrameValues.Of(Matrix4x4.Identity, Matrix4x4.Identity, target.Width, target.Height));
        foreach (var root in Waiting)
            if (!root.IsGone) Prepare(root);
        Drawing.Present = default;
        TemporaryTextures.Return(target);
        Waiting.Clear();
    }

    private static void Prepare(SceneObject at)
    {
        foreach (var component in at.ComponentList)
        {
            if (component is Renderer renderer)
            {
                foreach (var material in renderer.ShownMaterials)
                    if (material.Exists()) Painter.Prepare(material, renderer.ShownBlock, renderer.Bends);
            }
            else if (component is Projector { Material: { } thrown })
            {
                Painter.Prepare(thrown, null, bends: false);
            }
        }

        foreach (var child in at.Transform.ChildList) Prepare(child.Object);
    }
}
