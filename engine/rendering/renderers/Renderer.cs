
namespace Engine;

/// <summary>Something that cameras can see: it has materials, bounds, and tells when it comes into view.</summary>
public abstract class Renderer : Component
{
    [Serialized] private Material?[] sharedMaterials = [];
    [Serialized] private int sortingOrder;
    private Material?[]? ownMaterials;
    private PropertyBlock? block;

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
                if (sharedMaterials[i].Exists()) ownMaterials[i] = new Material(sharedMaterials[i]!) { Name = sharedMaterials[i]!.Name + " (Clone)" };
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
    public int SortingOrder
    {
        get => sortingOrder;
        set => sortingOrder = value;
    }

    /// <summary>The box in the world that holds all that is drawn.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Whether any camera saw the renderer in the last rendered frame.</summary>
    public bool IsVisible { get; internal set; }

    /// <summary>Fills the caller's block with the renderer's values.</summary>
    public void GetPropertyBlock(PropertyBlock into)
    {
        if (block is null) into.Clear();
        else into.Values.CopyFrom(block.Values);
    }

    /// <summary>Replaces the renderer's values; nothing takes them away.</summary>
    public void SetPropertyBlock(PropertyBlock? values)
    {
        if (values is null) block?.Clear();
        else (block ??= new PropertyBlock()).Values.CopyFrom(values.Values);
    }

    internal PropertyBlock? Block => block is { IsEmpty: false } ? block : null;
    internal Material?[] ShownMaterials => ownMaterials ?? sharedMaterials;

    protected internal override void OnDestroyed()
    {
        if (ownMaterials is null) return;
        foreach (var material in ownMaterials) material?.Destroy();
    }
}
