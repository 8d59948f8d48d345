namespace Engine;

/// <summary>A part of a texture, with its size in the world.</summary>
public sealed class Sprite : DataAsset
{
    [Serialized] private Texture2D? texture;
    [Serialized] private Rect area;
    [Serialized] private Vector2 pivot = new(0.5f, 0.5f);
    [Serialized] private float pixelsPerUnit = 100f;
    [Serialized] private Vector4 border;
    [Serialized] private string atlas = "";

    /// <summary>Creates an empty sprite, whose values are set afterwards when a stored sprite is loaded.</summary>
    public Sprite()
    {
    }

    /// <summary>Creates a sprite from an area of a texture, in texels from the bottom left. The pivot is a fraction of the area.</summary>
    public Sprite(Texture2D texture, Rect area, Vector2 pivot, float pixelsPerUnit = 100f, Vector4 border = default)
    {
        Name = texture.Name;
        this.texture = texture;
        this.area = area;
        this.pivot = pivot;
        this.pixelsPerUnit = pixelsPerUnit;
        this.border = border;
    }

    public Sprite(Texture2D texture) : this(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f))
    {
    }

    /// <summary>
    /// Creates a sprite from an atlas, which is requested when the sprite is first displayed. Until it has been loaded, the sprite stays
    /// invisible.
    /// </summary>
    public static Sprite FromAtlas(string tag, string name, Vector2 size, float pixelsPerUnit = 100f) =>
        new() { Name = name, atlas = tag, area = new Rect(0f, 0f, size.x, size.y), pixelsPerUnit = pixelsPerUnit };

    public Texture2D? Texture
    {
        get
        {
            if (texture is null && atlas.Length > 0 && SpriteAtlas.Find(atlas, Name, out var found, out var place))
                (texture, area) = (found, place);
            return texture.OrNull();
        }
    }

    public Rect Area => area;
    public Vector2 Pivot => pivot;
    public float PixelsPerUnit => pixelsPerUnit;

    /// <summary>The borders that keep their size when the sprite is stretched: left, bottom, right, top, in texels.</summary>
    public Vector4 Border => border;

    /// <summary>The sprite's box relative to its pivot, in units.</summary>
    public Bounds Bounds => new(
        new Vector3((0.5f - pivot.x) * area.width / pixelsPerUnit, (0.5f - pivot.y) * area.height / pixelsPerUnit),
        new Vector3(area.width / pixelsPerUnit, area.height / pixelsPerUnit));

    /// <summary>The sprite's area within its texture, in texture coordinates from 0 to 1.</summary>
    public Rect TextureArea =>
        Texture is null ? new Rect(0f, 0f, 1f, 1f)
            : new Rect(area.x / texture!.Width, area.y / texture.Height, area.width / texture.Width, area.height / texture.Height);
}
