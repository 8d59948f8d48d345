using System;
using System.Collections.Generic;
using System.Diagnostics;

namespace Engine;

/// <summary>
/// Has the card prepare every shader of a level behind its curtain. Drivers finish a program when something is drawn with it for the first
/// time, which would stop a fight for up to a sixth of a second. Without a graphics card all of them together take seconds, so each frame
/// does a little, and the level's first picture follows when all are ready.
/// </summary>
internal static class ShaderWarmUp
{
    /// <summary>The part of a frame that it takes behind a covered screen.</summary>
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

    /// <summary>A level has opened, and its first picture has not been drawn yet.</summary>
    public static bool IsAtWork => opened is { IsLoaded: true };

    /// <summary>The shaders are ready, and the first picture is drawn whether anybody sees it or not.</summary>
    public static bool WantsPicture => IsAtWork && Waiting.Count == 0;

    /// <summary>Its picture would have the card prepare everything at once.</summary>
    public static bool HoldsBack(Camera camera) => Waiting.Count > 0 && ReferenceEquals(camera.Object.Scene, opened);

    /// <summary>A scene has opened. Its weather needs other variants, also for copies of templates that were made before.</summary>
    public static void Note(Scene scene)
    {
        if (GameLoop.Host.Window is null) return;
        Templates.RemoveAll(static template => template.IsGone);
        opened = scene;
        foreach (var root in scene.Roots) Waiting.Push(root);
        foreach (var template in Templates) Waiting.Push(template);
    }

    /// <summary>Copies of this can be shown from now on.</summary>
    public static void Note(SceneObject template)
    {
        if (GameLoop.Host.Window is null) return;
        Templates.Add(template);
        Waiting.Push(template);
    }

    /// <summary>Before a picture: prepares what has been noted since the last one.</summary>
    public static void Run()
    {
        if (Waiting.Count == 0) return;
        var target = TemporaryTextures.Get(4, 4, 24, TextureFormat.RgbaHalf);
        Drawing.Present = new PictureContext { Target = target };
        Drawing.Present.Begin(FrameValues.Of(Matrix4x4.Identity, Matrix4x4.Identity, target.Width, target.Height));
        // Trails and the like take these when they wake up.
        foreach (var material in (ReadOnlySpan<Material>)[PlainMaterials.Sprite, PlainMaterials.Particle, PlainMaterials.Line])
            Painter.Prepare(material, null, bends: false);
        var start = Stopwatch.GetTimestamp();
        while (!(Scenes.IsHurried && Stopwatch.GetElapsedTime(start) > Share) && Waiting.TryPop(out var next))
        {
            if (next.IsGone) continue;
            Prepare(next);
            foreach (var child in next.Transform.ChildList) Waiting.Push(child.Object);
        }

        Drawing.Present = default;
        TemporaryTextures.Return(target);
    }

    /// <summary>A whole picture has been drawn.</summary>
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
                // It falls on floors and on figures.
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
