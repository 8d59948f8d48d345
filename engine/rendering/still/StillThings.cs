using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Sorts what stands still from what lives, and notices at once when a still thing moves, changes its look or goes.</summary>
internal sealed class StillThings
{
    /// <summary>So many frames a thing has to rest before it counts as still, and four times as many each time that it moves
    /// after all.</summary>
    private const int Rest = 20;
    private const int MostDoubled = 8;

    private static readonly int StencilId = ShaderProperty.Of("_StencilWriteMask");

    private readonly List<Renderer> kept = [];
    private readonly Dictionary<Material, int> looks = [];

    /// <summary>Boxes in the world whose kept picture is no longer right.</summary>
    public List<Bounds> Changed { get; } = [];

    /// <summary>Lets go of whatever is no longer as it was kept.</summary>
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

    /// <summary>Takes in those that have come to rest.</summary>
    public void Consider(List<Renderer> seen)
    {
        foreach (var renderer in seen)
        {
            ref var mark = ref renderer.Still;
            if (mark.IsKept || LookOf(renderer) is var look && look == 0) continue;
            // Lamps that glow on the beat never come to rest.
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

    /// <summary>A number that changes with the mesh and the materials; 0 for what may look different in every picture.</summary>
    private int LookOf(Renderer renderer)
    {
        if (renderer is not MeshRenderer { ShownMesh: { } mesh }) return 0;
        var look = HashCode.Combine(mesh.InstanceId, mesh.Version, mesh.ShapeVersion, renderer.Object.Layer);
        // A mark in the stencil belongs to one picture.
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

    /// <summary>Takes values into a look; false when one of them may look different in every picture.</summary>
    private static bool Add(ShaderValues values, ref int look)
    {
        if (values.Matrices.Count > 0) look = HashCode.Combine(look, values.Version);
        // Many set the same value again in each frame.
        for (var i = 0; i < values.Numbers.Count; i++) look = HashCode.Combine(look, values.Numbers.Ids[i], values.Numbers.At(i));
        for (var i = 0; i < values.Vectors.Count; i++) look = HashCode.Combine(look, values.Vectors.Ids[i], values.Vectors.At(i));
        for (var i = 0; i < values.Textures.Count; i++)
        {
            switch (values.Textures.At(i).OrNull())
            {
                case null: break;
                case Texture2D picture: look = HashCode.Combine(look, picture.InstanceId, picture.Changes); break;
                // Somebody draws into it whenever he likes.
                default: return false;
            }
        }

        return true;
    }
}
