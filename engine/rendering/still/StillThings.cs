using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Separates static from dynamic objects. Detects immediately when a static object moves, changes its look or disappears.
/// </summary>
internal sealed class StillThings
{
    /// <summary>Frames without a change after which an object counts as static. Multiplied by four with each further change.</summary>
    private const int Rest = 20;
    private const int MostDoubled = 8;

    private static readonly int StencilId = ShaderProperty.Of("_StencilWriteMask");

    private readonly List<Renderer> kept = [];
    private readonly Dictionary<Material, int> looks = [];

    /// <summary>The boxes in world space in which the cached image is outdated.</summary>
    public List<Bounds> Changed { get; } = [];

    /// <summary>Removes all objects from the cache that have changed.</summary>
    public void Check()
    {
        looks.Clear();
        var count = 0;
        foreach (var renderer in CollectionsMarshal.AsSpan(kept))
        {
            ref var mark = ref renderer.Still;
            if (renderer.Slot >= 0 && mark.Moves == mark.KeptMoves && LookOf(renderer) == mark.Look)
            {
                kept[count++] = renderer;
                continue;
            }

            mark.IsKept = false;
            mark.Slips++;
            Changed.Add(mark.Box);
        }

        kept.RemoveRange(count, kept.Count - count);
    }

    /// <summary>Adds visible objects to the cache if they haven't changed for long enough.</summary>
    public void Consider(List<Renderer> seen)
    {
        foreach (var renderer in seen)
        {
            ref var mark = ref renderer.Still;
            if (mark.IsKept || LookOf(renderer) is var look && look == 0) continue;
            // A renderer whose look changes is treated as if it had moved. Lamps that pulse to the music therefore never count as static.
            if (mark.Look != 0 && look != mark.Look) mark.LastMove = Time.FrameCount;
            mark.Look = look;
            if (!IsAtRest(renderer)) continue;
            (mark.IsKept, mark.KeptMoves, mark.Box) = (true, mark.Moves, Visibility.BoxOf(renderer));
            kept.Add(renderer);
            Changed.Add(mark.Box);
        }
    }

    public void Forget()
    {
        foreach (var renderer in kept) renderer.Still.IsKept = false;
        kept.Clear();
        Changed.Clear();
    }

    private static bool IsAtRest(Renderer renderer)
    {
        ref readonly var mark = ref renderer.Still;
        var rest = Rest << Math.Min(mark.Slips * 2, MostDoubled);
        return (renderer.NeverMoves && mark.Slips == 0) || Time.FrameCount - mark.LastMove >= rest;
    }

    /// <summary>Returns a hash of the renderer's mesh and materials, or 0 if its look can differ in every frame.</summary>
    private int LookOf(Renderer renderer)
    {
        if (renderer is not MeshRenderer { ShownMesh: { } mesh }) return 0;
        var look = HashCode.Combine(mesh.InstanceId, mesh.Version, mesh.ShapeVersion, renderer.Object.Layer);
        // Stencil values apply to a single image only, so renderers with their own can't be cached.
        if (renderer.ShownBlock is { } block && (block.Values.Has(StencilId) || !Add(block.Values, ref look))) return 0;
        foreach (var material in renderer.ShownMaterials)
        {
            if (material is null) continue;
            if (!looks.TryGetValue(material, out var own)) looks[material] = own = LookOf(material);
            if (own == 0) return 0;
            look = look * 31 + own;
        }

        return look == 0 ? 1 : look;
    }

    private static int LookOf(Material material)
    {
        if (material is not { IsDestroyed: false, Stencil: null, Shader: { KeepsLook: true } shader }
            || material.RenderQueue >= RenderQueue.FirstTransparent)
            return 0;
        var look = HashCode.Combine(material.InstanceId, shader.InstanceId, material.RenderQueue);
        return !Add(material.Values, ref look) ? 0 : look == 0 ? 1 : look;
    }

    /// <summary>
    /// Adds shader values to a hash that identifies the appearance of an object. Returns false if one of the values can change in every
    /// frame.
    /// </summary>
    private static bool Add(ShaderValues values, ref int look)
    {
        if (values.Matrices.Count > 0) look = HashCode.Combine(look, values.Version);
        // Compares values instead of their version, because many callers set the same value in every frame.
        for (var i = 0; i < values.Numbers.Count; i++) look = HashCode.Combine(look, values.Numbers.Ids[i], values.Numbers.At(i));
        for (var i = 0; i < values.Vectors.Count; i++) look = HashCode.Combine(look, values.Vectors.Ids[i], values.Vectors.At(i));
        for (var i = 0; i < values.Textures.Count; i++)
        {
            switch (values.Textures.At(i).OrNull())
            {
                case null: break;
                case Texture2D picture: look = HashCode.Combine(look, picture.InstanceId, picture.Changes); break;
                // Other types of textures can be drawn into at any time, so the object may look different in every frame.
                default: return false;
            }
        }

        return true;
    }
}
