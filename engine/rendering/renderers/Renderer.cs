using System;

namespace Engine;

/// <summary>
/// Base class of components that cameras can draw. A renderer has materials and bounds, and its object is notified when it becomes visible.
/// </summary>
public abstract class Renderer : Component
{
    [Serialized] private Material?[] sharedMaterials = [];
    private readonly Action moved;
    private Material?[]? ownMaterials;
    private PropertyBlock? block;

    protected Renderer() => moved = () => Visibility.MarkStale(this);

    /// <summary>
    /// The shared material assets. Changes to them affect all users. Setting this property discards the renderer's own copies.
    /// </summary>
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

    /// <summary>This renderer's own copies of the materials. Created when they are first read.</summary>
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

    /// <summary>The drawing order among transparent objects of the same queue. Higher values are drawn later.</summary>
    [field: Serialized] public int SortingOrder { get; set; }

    /// <summary>
    /// Whether the object belongs to the static scenery of its level. Slow machines then cache its image from the first frame on. If the
    /// object moves nevertheless, this is detected.
    /// </summary>
    [field: Serialized] public bool NeverMoves { get; set; }

    /// <summary>The box in world space that contains everything the renderer draws.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Whether any camera saw the renderer in the last rendered frame.</summary>
    public bool IsVisible { get; internal set; }

    /// <summary>The materials for drawing: own copies if they exist, otherwise the shared ones.</summary>
    internal ReadOnlySpan<Material?> ShownMaterials => ownMaterials ?? sharedMaterials;

    /// <summary>The renderer's shader values, which have priority over the materials, or null.</summary>
    internal virtual PropertyBlock? ShownBlock => block is { IsEmpty: false } ? block : null;

    /// <summary>Whether bones move the vertices.</summary>
    internal virtual bool Bends => false;

    /// <summary>
    /// Returns the mesh to draw, or null for renderers that draw quads. <paramref name="bonesAt"/> is the index of the first bone matrix in
    /// the list, or -1.
    /// </summary>
    internal virtual Mesh? Shape(DrawList list, out int bonesAt)
    {
        bonesAt = -1;
        return null;
    }

    /// <summary>Index in <see cref="Visibility"/>, or -1 while disabled.</summary>
    internal int Slot { get; set; } = -1;

    /// <summary>The renderer's data in the cache of static scenery.</summary>
    internal StillMark Still;

    /// <summary>Whether the stored bounds are outdated.</summary>
    internal bool IsStale { get; set; }

    /// <summary>Copies the renderer's shader values to the caller's block.</summary>
    public void GetPropertyBlock(PropertyBlock into)
    {
        if (block is null) into.Clear();
        else into.Values.CopyFrom(block.Values);
    }

    /// <summary>Replaces the renderer's shader values. Null removes them.</summary>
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

    /// <summary>Adds everything to draw for this renderer to a camera's draw list.</summary>
    internal abstract void Collect(DrawList list);

    /// <summary>Whether the mesh or its bounds have changed since the renderer's bounds were last stored.</summary>
    internal virtual bool HasNewShape() => false;
}
