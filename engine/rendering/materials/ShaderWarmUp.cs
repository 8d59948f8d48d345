using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Has the card prepare every shader of a level behind its curtain. Drivers finish a program when something is drawn with it for the first
/// time, which would stop a fight for up to a sixth of a second.
/// </summary>
internal static class ShaderWarmUp
{
    private static readonly List<SceneObject> Waiting = [], Templates = [];

    static ShaderWarmUp() => CleanStart.Register(static () =>
    {
        Waiting.Clear();
        Templates.Clear();
    });

    /// <summary>A scene has opened. Its weather needs other variants, also for copies of templates that were made before.</summary>
    public static void Note(Scene scene)
    {
        if (GameLoop.Host.Window is null) return;
        Templates.RemoveAll(static template => template.IsGone);
        Waiting.AddRange(scene.Roots);
        Waiting.AddRange(Templates);
    }

    /// <summary>Copies of this can be shown from now on.</summary>
    public static void Note(SceneObject template)
    {
        if (GameLoop.Host.Window is null) return;
        Templates.Add(template);
        Waiting.Add(template);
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
        // Trails and the like take these when they wake up.
        foreach (var material in (ReadOnlySpan<Material>)[PlainMaterials.Sprite, PlainMaterials.Particle, PlainMaterials.Line])
            Painter.Prepare(material, null, bends: false);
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
                // It falls on floors and on figures.
                Painter.Prepare(thrown, null, bends: false);
                Painter.Prepare(thrown, null, bends: true);
            }
            else if (component is Graphic { Material: { } shown })
            {
                Painter.Prepare(shown, null, bends: false);
            }
        }

        foreach (var child in at.Transform.ChildList) Prepare(child.Object);
    }
}
