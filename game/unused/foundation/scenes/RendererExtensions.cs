using Engine;

/// <summary>
/// Enables groups of renderers, and packs the enabled state of up to eight renderers into a byte. Null and destroyed renderers are ignored.
/// </summary>
public static class RendererExtensions
{
    public static void SetEnabled(this Renderer?[]? renderers, bool enabled)
    {
        foreach (var renderer in renderers ?? [])
            if (renderer.Exists()) renderer.Enabled = enabled;
    }

    public static void SetEnabled(this Renderer?[]? renderers, byte pack)
    {
        for (var i = 0; i < renderers?.Length; i++)
            if (renderers[i] is { IsDestroyed: false } renderer) renderer.Enabled = BooleanPacker.Get(pack, i);
    }

    public static byte GetEnabled(this Renderer?[]? renderers)
    {
        byte pack = 0;
        for (var i = 0; i < renderers?.Length; i++)
            pack = BooleanPacker.Set(pack, i, renderers[i] is { IsDestroyed: false, Enabled: true });
        return pack;
    }
}
