using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Many sprites on one texture, which may lie in another bundle than those who use them and arrive later.</summary>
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

    /// <summary>An empty atlas, to be filled from a stored asset.</summary>
    public SpriteAtlas()
    {
    }

    public SpriteAtlas(Texture2D texture, string[] names, Rect[] areas)
    {
        this.texture = texture;
        this.names = names;
        this.areas = areas;
    }

    /// <summary>Raised once for each tag when a sprite needs its atlas; whoever knows it calls back, now or later.</summary>
    public static event Action<string, Action<SpriteAtlas>>? Requested;

    /// <summary>Finds a sprite's place in the atlas with a tag; nothing while that has not arrived.</summary>
    internal static bool Find(string tag, string name, out Texture2D? texture, out Rect area)
    {
        (texture, area) = (null, default);
        if (!Known.TryGetValue(tag, out var atlas))
        {
            if (Requested is not null && Asked.Add(tag)) Requested(tag, answer => Known[tag] = answer);
            // The answer may have come at once.
            if (!Known.TryGetValue(tag, out atlas)) return false;
        }

        var index = Array.IndexOf(atlas.names, name);
        if (index < 0 || !atlas.texture.Exists()) return false;
        (texture, area) = (atlas.texture, atlas.areas[index]);
        return true;
    }
}
