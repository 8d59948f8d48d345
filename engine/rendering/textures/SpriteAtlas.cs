using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// A texture with many sprites. The atlas can be in another bundle than the objects that use it, and may be loaded later.
/// </summary>
public sealed class SpriteAtlas : DataAsset
{
    private static readonly HashSet<string> Asked = [];
    private static readonly Dictionary<string, SpriteAtlas> Known = [];

    [Serialized] private Texture2D? texture;
    [Serialized] private string[] names = [];
    [Serialized] private Rect[] areas = [];

    static SpriteAtlas() => CleanStart.Register(() =>
    {
        Asked.Clear();
        Known.Clear();
        Requested = null;
    });

    /// <summary>For loading a stored atlas, whose values are set afterwards.</summary>
    public SpriteAtlas()
    {
    }

    public SpriteAtlas(Texture2D texture, string[] names, Rect[] areas)
    {
        this.texture = texture;
        this.names = names;
        this.areas = areas;
    }

    /// <summary>
    /// Raised once for each tag when a sprite needs its atlas. The handler passes the atlas to the callback, immediately or later.
    /// </summary>
    public static event Action<string, Action<SpriteAtlas>>? Requested;

    /// <summary>
    /// Finds a sprite in the atlas with the given tag. Returns false if the atlas hasn't been loaded yet or doesn't contain the sprite.
    /// </summary>
    internal static bool Find(string tag, string name, out Texture2D? texture, out Rect area)
    {
        (texture, area) = (null, default);
        if (!Known.TryGetValue(tag, out var atlas))
        {
            if (Requested is not null && Asked.Add(tag)) Requested(tag, answer => Known[tag] = answer);
            // Looked up again, because the event's handler may have provided the atlas immediately.
            if (!Known.TryGetValue(tag, out atlas)) return false;
        }

        var index = Array.IndexOf(atlas.names, name);
        if (index < 0 || !atlas.texture.Exists()) return false;
        (texture, area) = (atlas.texture, atlas.areas[index]);
        return true;
    }
}
