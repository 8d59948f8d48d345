using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Tracks the positions of all renderers, finds those that a camera sees, and notifies them of changes.</summary>
internal static class Visibility
{
    private static readonly List<Renderer> Stale = [];
    private static readonly List<Renderer> Appearing = [];
    private static readonly List<Renderer> Leaving = [];

    // Parallel arrays for culling, which are fast to read in sequence. Each renderer stores its index.
    private static Renderer[] renderers = new Renderer[64];
    private static Bounds[] boxes = new Bounds[64];
    private static int[] layers = new int[64];
    private static int[] seen = new int[64];
    private static int count, frame, lastShapeChange, lastLayerChange;

    static Visibility() => CleanStart.Register(Reset);

    public static int Count => count;
    public static ref readonly Bounds BoxOf(Renderer renderer) => ref boxes[renderer.Slot];
    public static ReadOnlySpan<Renderer> All => renderers.AsSpan(0, count);

    public static void Add(Renderer renderer)
    {
        if (count == renderers.Length)
        {
            Array.Resize(ref renderers, count * 2);
            Array.Resize(ref boxes, count * 2);
            Array.Resize(ref layers, count * 2);
            Array.Resize(ref seen, count * 2);
        }

        renderer.Slot = count;
        renderers[count] = renderer;
        layers[count] = 1 << renderer.Object.Layer;
        seen[count] = 0;
        count++;
        MarkStale(renderer);
    }

    public static void Remove(Renderer renderer)
    {
        var slot = renderer.Slot;
        renderer.Slot = -1;
        count--;
        if (slot != count)
        {
            renderers[slot] = renderers[count];
            boxes[slot] = boxes[count];
            layers[slot] = layers[count];
            seen[slot] = seen[count];
            renderers[slot].Slot = slot;
        }

        renderers[count] = null!;
        if (!renderer.IsVisible) return;
        // A destroyed renderer is notified immediately that it is no longer visible, because it receives no events at the end of the frame.
        if (renderer.IsDestroyed) TellGone(renderer);
        else Leaving.Add(renderer);
    }

    /// <summary>Marks a renderer as moved or changed, so that its bounds are updated before the next image is drawn.</summary>
    public static void MarkStale(Renderer renderer)
    {
        renderer.Still.Moves++;
        renderer.Still.LastMove = Time.FrameCount;
        if (renderer.IsStale || renderer.Slot < 0) return;
        renderer.IsStale = true;
        Stale.Add(renderer);
    }

    public static void BeginFrame() => frame++;

    /// <summary>Updates the stored data of all renderers that have moved, or whose shape or layer has changed.</summary>
    public static void Refresh()
    {
        if (lastShapeChange != Mesh.LastShapeChange)
        {
            lastShapeChange = Mesh.LastShapeChange;
            foreach (var renderer in All)
                if (renderer.HasNewShape()) MarkStale(renderer);
        }

        if (lastLayerChange != SceneObject.LastLayerChange)
        {
            lastLayerChange = SceneObject.LastLayerChange;
            for (var i = 0; i < count; i++) layers[i] = 1 << renderers[i].Object.Layer;
        }

        for (var i = 0; i < Stale.Count; i++)
        {
            var renderer = Stale[i];
            renderer.IsStale = false;
            if (renderer.Slot >= 0 && !renderer.IsDestroyed) boxes[renderer.Slot] = renderer.Bounds;
        }

        Stale.Clear();
    }

    /// <summary>
    /// Adds to the list all renderers that are in the view and on the given layers. If <paramref name="tells"/> is true, notifies renderers
    /// that have become visible.
    /// </summary>
    public static void Cull(in Frustum view, int layerMask, List<Renderer> visible, bool tells)
    {
        Refresh();
        for (var i = 0; i < count; i++)
        {
            if ((layers[i] & layerMask) == 0 || !view.Sees(in boxes[i])) continue;
            var renderer = renderers[i];
            visible.Add(renderer);
            if (!tells) continue;
            seen[i] = frame;
            if (!renderer.IsVisible) Appearing.Add(renderer);
        }

        // The callbacks below can draw another image, which calls this method again with notifications switched off. The inner call must
        // not process the list of newly visible renderers.
        if (!tells) return;
        // Notified only after the loop that finds them, because callbacks can enable and disable renderers.
        foreach (var renderer in Appearing)
        {
            // The callback of another renderer may have disabled this one in the meantime.
            if (renderer.IsDestroyed || renderer.Slot < 0) continue;
            renderer.IsVisible = true;
            DrawCallbacks.Tell(renderer.Object, Callbacks.BecameVisible, static c => c.OnBecameVisible());
        }

        Appearing.Clear();
    }

    /// <summary>Notifies all renderers that have become invisible to all cameras. Called after the last camera has drawn.</summary>
    public static void EndFrame()
    {
        for (var i = 0; i < count; i++)
            if (renderers[i].IsVisible && seen[i] != frame) Leaving.Add(renderers[i]);

        for (var i = 0; i < Leaving.Count; i++)
        {
            var renderer = Leaving[i];
            if (!renderer.IsVisible || (renderer.Slot >= 0 && seen[renderer.Slot] == frame)) continue;
            TellGone(renderer);
        }

        Leaving.Clear();
    }

    private static void TellGone(Renderer renderer)
    {
        renderer.IsVisible = false;
        if (!renderer.IsGone) DrawCallbacks.Tell(renderer.Object, Callbacks.BecameInvisible, static c => c.OnBecameInvisible());
    }

    private static void Reset()
    {
        foreach (var renderer in All) renderer.Slot = -1;
        Array.Clear(renderers);
        count = 0;
        Stale.Clear();
        Appearing.Clear();
        Leaving.Clear();
    }
}
