using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Knows where all renderers are, finds those that a camera sees, and tells them when that changes.</summary>
internal static class Visibility
{
    private static readonly List<Renderer> Stale = [];
    private static readonly List<Renderer> Appearing = [];
    private static readonly List<Renderer> Leaving = [];

    // What culling reads lies packed side by side; a renderer knows its place in these rows.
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
        // Whoever is destroyed has no later frame in which to say so.
        if (renderer.IsDestroyed) TellGone(renderer);
        else Leaving.Add(renderer);
    }

    /// <summary>The renderer has moved or changed: its box is taken anew before the next picture.</summary>
    public static void MarkStale(Renderer renderer)
    {
        renderer.Still.Moves++;
        renderer.Still.LastMove = Time.FrameCount;
        if (renderer.IsStale || renderer.Slot < 0) return;
        renderer.IsStale = true;
        Stale.Add(renderer);
    }

    public static void BeginFrame() => frame++;

    /// <summary>Takes in what has moved, changed its shape or its layer since the last picture.</summary>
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

    /// <summary>Adds to the list whatever lies in the view and on the mask's layers; those that come into
    /// view are told, if that is wanted.</summary>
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

        // Who is told may ask for another picture, which then tells nobody.
        if (!tells) return;
        // After the loop: who is told may switch anything.
        foreach (var renderer in Appearing)
        {
            // An earlier listener may have switched this one off.
            if (renderer.IsDestroyed || renderer.Slot < 0) continue;
            renderer.IsVisible = true;
            DrawCallbacks.Tell(renderer.Object, Callbacks.BecameVisible, static c => c.OnBecameVisible());
        }

        Appearing.Clear();
    }

    /// <summary>After the last camera: tells those whom no camera has seen any more.</summary>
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
