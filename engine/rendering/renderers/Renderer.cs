using System;

namespace Engine;

/// <summary>Something that cameras can see: it has materials, bounds, and tells when it comes into view.</summary>
public abstract class Renderer : Component
{
    [Serialized] private Material?[] sharedMaterials = [];
    private readonly Action moved;
    private Material?[]? ownMaterials;
    private PropertyBlock? block;

    protected Renderer() => moved = () => Visibility.MarkStale(this);

    /// <summary>The material assets themselves; a change reaches every user. Setting them drops the renderer's own copies.</summary>
    public Material?[] SharedMaterials
    {
        get => sharedMaterials;
        set
        {
            sharedMaterials = [.. value];
            ownMaterials = null;
        }
    }

    public Material? SharedMaterial
    {
        get => sharedMaterials.Length > 0 ? sharedMaterials[0].OrNull() : null;
        set => SharedMaterials = [value];
    }

    /// <summary>This renderer's own copies, made at first access and the same ones from then on.</summary>
    public Material?[] Materials
    {
        get
        {
            if (ownMaterials is not null) return ownMaterials;
            ownMaterials = new Material?[sharedMaterials.Length];
            for (var i = 0; i < ownMaterials.Length; i++)
                if (sharedMaterials[i].OrNull() is { } shared) ownMaterials[i] = new Material(shared) { Name = shared.Name + " (Clone)" };
            return ownMaterials;
        }
        set => SharedMaterials = value;
    }

    /// <summary>The first of the renderer's own materials.</summary>
    public Material? Material
    {
        get => Materials.Length > 0 ? Materials[0].OrNull() : null;
        set => SharedMaterials = [value];
    }

    /// <summary>Among transparent things of one queue the higher order is drawn later.</summary>
    [field: Serialized] public int SortingOrder { get; set; }

    /// <summary>
    /// Whether the level was built so that nobody ever moves it. A slow machine then keeps its picture from the first frame on; what moves
    /// after all is noticed.
    /// </summary>
    [field: Serialized] public bool NeverMoves { get; set; }

    /// <summary>The box in the world that holds all that is drawn.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Whether any camera saw the renderer in the last rendered frame.</summary>
    public bool IsVisible { get; internal set; }

    /// <summary>What is drawn: the own copies where they exist.</summary>
    internal ReadOnlySpan<Material?> ShownMaterials => ownMaterials ?? sharedMaterials;

    /// <summary>The values that win over the materials; nothing when there are none.</summary>
    internal virtual PropertyBlock? ShownBlock => block is { IsEmpty: false } ? block : null;

    /// <summary>Whether bones move the vertices.</summary>
    internal virtual bool Bends => false;

    /// <summary>The mesh behind the picture, and where the matrices of its bones begin in the list, or -1;
    /// nothing for what is made of quads.</summary>
    internal virtual Mesh? Shape(DrawList list, out int bonesAt)
    {
        bonesAt = -1;
        return null;
    }

    /// <summary>The place among all that can be seen, or -1.</summary>
    internal int Slot { get; set; } = -1;

    /// <summary>Belongs to <see cref="StillThings"/>.</summary>
    internal StillMark Still;

    /// <summary>True while the stored box waits to be taken anew.</summary>
    internal bool IsStale { get; set; }

    /// <summary>Fills the caller's block with the renderer's values.</summary>
    public void GetPropertyBlock(PropertyBlock into)
    {
        if (block is null) into.Clear();
        else into.Values.CopyFrom(block.Values);
    }

    /// <summary>Replaces the renderer's values; nothing takes them away.</summary>
    public void SetPropertyBlock(PropertyBlock? values)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        if (values is null) block?.Clear();
        else (block ??= new PropertyBlock()).Values.CopyFrom(values.Values);
    }

    protected internal override void OnEnabled()
    {
        Transform.DrawnMoved += moved;
        Visibility.Add(this);
    }

    protected internal override void OnDisabled()
    {
        Transform.DrawnMoved -= moved;
        if (Slot >= 0) Visibility.Remove(this);
    }

    protected internal override void OnDestroyed()
    {
        if (ownMaterials is null) return;
        foreach (var material in ownMaterials) material?.Destroy();
    }

    /// <summary>Adds what a camera shall draw.</summary>
    internal abstract void Collect(DrawList list);

    /// <summary>Whether the mesh or its bounds have changed since the stored box was taken.</summary>
    internal virtual bool HasNewShape() => false;
}
