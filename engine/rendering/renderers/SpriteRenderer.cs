/*
 * Turns a sprite into one textured quad in world space. LocalBox is the common source of its
 * shape: Bounds transforms it to the world and Collect takes the corners from it, so the reported
 * box and the drawn quad agree. The texture is passed through ShownBlock, while the colour is
 * written into each vertex.
 */
namespace Engine;

/// <summary>Draws a sprite in the plane of its object.</summary>
public sealed class SpriteRenderer : Renderer
{
    private static readonly int MainTextureId = ShaderProperty.Of("_MainTex");

    private readonly PropertyBlock shownBlock = new();
    [Serialized] private Sprite? sprite;
    [Serialized] private Vector2 size;

    public Sprite? Sprite
    {
        get => sprite.OrNull();
        set
        {
            sprite = value;
            Visibility.MarkStale(this);
        }
    }

    [field: Serialized] public Color Color { get; set; } = Color.White;

    /// <summary>The size in units to which the sprite is stretched; 0 for its own size.</summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            size = value;
            Visibility.MarkStale(this);
        }
    }

    public override Bounds Bounds => LocalBox.Transformed(Transform.DrawnLocalToWorld);

    internal override PropertyBlock? ShownBlock
    {
        get
        {
            GetPropertyBlock(shownBlock);
            // Set after the block is filled, so that the sprite's texture replaces any other value
            // for this property.
            shownBlock.SetTexture(MainTextureId, Sprite?.Texture);
            return shownBlock;
        }
    }

    private Bounds LocalBox
    {
        get
        {
            if (Sprite is not { } shown) return default;
            var box = shown.Bounds;
            if (size.x == 0f && size.y == 0f) return box;
            // The centre is scaled too, so the sprite stretches from the object's origin. With a
            // size of (4, 1), a 2 by 2 box centred at (1, 0) gets the factor (2, 0.5) and becomes
            // 4 by 1 around (2, 0).
            var factor = new Vector3(size.x / box.Size.x, size.y / box.Size.y, 1f);
            return new Bounds(Vector3.Scale(box.center, factor), Vector3.Scale(box.Size, factor));
        }
    }

    protected internal override void OnCreated()
    {
        if (SharedMaterials.Length == 0) SharedMaterial = PlainMaterials.Sprite;
    }

    internal override void Collect(DrawList list)
    {
        if (Sprite is not { Texture: not null } shown) return;
        var box = LocalBox;
        var toWorld = Transform.DrawnLocalToWorld;
        var area = shown.TextureArea;
        Vector3 min = box.Min, max = box.Max;
        Color32 color = Color;
        var quad = list.AddQuads(this, 1, toWorld.MultiplyPoint(box.center));
        if (quad.IsEmpty) return;
        // The corners run around the quad in the same order as in Ribbons.Add. All use min.z,
        // which keeps it flat.
        quad[0] = new StreamVertex(toWorld.MultiplyPoint(min), new Vector2(area.x, area.y), color);
        quad[1] = new StreamVertex(toWorld.MultiplyPoint(new Vector3(min.x, max.y, min.z)), new Vector2(area.x, area.YMax), color);
        quad[2] = new StreamVertex(toWorld.MultiplyPoint(new Vector3(max.x, max.y, min.z)), new Vector2(area.XMax, area.YMax), color);
        quad[3] = new StreamVertex(toWorld.MultiplyPoint(new Vector3(max.x, min.y, min.z)), new Vector2(area.XMax, area.y), color);
    }
}
