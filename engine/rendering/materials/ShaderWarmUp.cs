using System;
using System.Collections.Generic;
using System.Diagnostics;

namespace Engine;

/// <summary>
/// Compiles all shaders of a level while the screen is still covered after loading. Drivers complete a shader when it is first used for
/// drawing, which would interrupt a fight for up to a sixth of a second. In software rendering, all shaders together take several seconds.
/// Each frame therefore compiles only a few, and the level's first frame is drawn when all shaders are ready.
/// </summary>
internal static class ShaderWarmUp
{
    /// <summary>Maximum time per frame for compiling shaders.</summary>
    private static readonly TimeSpan Share = TimeSpan.FromSeconds(0.01);

    private static readonly Stack<SceneObject> Waiting = [];
    private static readonly List<SceneObject> Templates = [];
    private static Scene? opened;

    static ShaderWarmUp() => CleanStart.Register(static () =>
    {
        Waiting.Clear();
        Templates.Clear();
        opened = null;
    });

    /// <summary>Whether a level has been opened, but its first frame hasn't been drawn yet.</summary>
    public static bool IsAtWork => opened is { IsLoaded: true };

    /// <summary>
    /// Whether all shaders are ready and the level's first frame can be drawn. This frame must be drawn even if the screen is still
    /// covered.
    /// </summary>
    public static bool WantsPicture => IsAtWork && Waiting.Count == 0;

    /// <summary>
    /// Whether a camera must not draw yet, because some shaders of its scene aren't compiled. The graphics card would have to compile all
    /// of them in a single frame.
    /// </summary>
    public static bool HoldsBack(Camera camera) => Waiting.Count > 0 && ReferenceEquals(camera.Object.Scene, opened);

    /// <summary>
    /// Queues the objects of an opened scene for shader compilation. Existing templates are queued again, because the scene's weather needs
    /// other shader variants.
    /// </summary>
    public static void Note(Scene scene)
    {
        if (GameLoop.Host.Window is null) return;
        Templates.RemoveAll(static template => template.IsGone);
        opened = scene;
        foreach (var root in scene.Roots) Waiting.Push(root);
        foreach (var template in Templates) Waiting.Push(template);
    }

    /// <summary>Registers a template whose shaders must be compiled. Called as soon as copies of the template can be displayed.</summary>
    public static void Note(SceneObject template)
    {
        if (GameLoop.Host.Window is null) return;
        Templates.Add(template);
        Waiting.Push(template);
    }

    /// <summary>Called before each frame. Compiles the shaders of registered scenes and templates.</summary>
    public static void Run()
    {
        if (Waiting.Count == 0) return;
        var target = TemporaryTextures.Get(4, 4, 24, TextureFormat.RgbaHalf);
        Drawing.Current = new PictureContext { Target = target };
        Drawing.Current.Begin(FrameValues.Of(Matrix4x4.Identity, Matrix4x4.Identity, target.Width, target.Height));
        // Prepares the default materials, too, because trails and similar renderers use them as soon as they are created.
        foreach (var material in (ReadOnlySpan<Material>)[PlainMaterials.Sprite, PlainMaterials.Particle, PlainMaterials.Line])
            Painter.Prepare(material, null, bends: false);
        var start = Stopwatch.GetTimestamp();
        while (!(Scenes.IsHurried && Stopwatch.GetElapsedTime(start) > Share) && Waiting.TryPop(out var next))
        {
            if (next.IsGone) continue;
            Prepare(next);
            foreach (var child in next.Transform.ChildList) Waiting.Push(child.Object);
        }

        Drawing.Current = default;
        TemporaryTextures.Return(target);
    }

    /// <summary>Called after each frame. Ends the warm-up after the level's first frame.</summary>
    public static void EndFrame()
    {
        if (!WantsPicture) return;
        opened = null;
        if (GameLoop.Host.WorksInBackground) NativeMemory.TidyUp();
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
                // A projector draws its material onto static surfaces and onto characters that are moved by bones. These need different
                // shader variants, so both are compiled.
                Painter.Prepare(thrown, null, bends: false);
                Painter.Prepare(thrown, null, bends: true);
            }
            else if (component is Graphic { Material: { } shown })
            {
                Painter.Prepare(shown, null, bends: false);
            }
        }
    }
}
