/*
 * Get hands out a pooled texture whose size, depth and format match exactly, or creates one, and
 * the caller holds it until Return puts it into the shared Free list. EndFrame destroys the
 * textures that have waited there too long.
 */
using System.Collections.Generic;

namespace Engine;

/// <summary>A pool of textures for intermediate steps of drawing. Unused ones are destroyed after some frames.</summary>
internal static class TemporaryTextures
{
    private const int FramesToKeep = 30;
    private static readonly List<(RenderTexture Texture, int LastUse)> Free = [];

    static TemporaryTextures() => CleanStart.Register(Clear);

    public static RenderTexture Get(int width, int height, int depthBits, TextureFormat format, TextureFilter filter = TextureFilter.Smooth)
    {
        // Searches from the end, so the most recently returned match is reused and older ones can
        // expire.
        for (var i = Free.Count - 1; i >= 0; i--)
        {
            var texture = Free[i].Texture;
            if (texture.Width != width || texture.Height != height || texture.DepthBits != depthBits || texture.Format != format) continue;
            Free.RemoveAt(i);
            texture.Filter = filter;
            return texture;
        }

        return new RenderTexture(width, height, depthBits, format) { Name = "Temporary", Filter = filter };
    }

    public static void Return(RenderTexture texture) => Free.Add((texture, Time.FrameCount));

    public static void EndFrame()
    {
        for (var i = Free.Count - 1; i >= 0; i--)
        {
            // A texture returned in frame 100 goes at the first EndFrame from frame 130 on.
            if (Time.FrameCount - Free[i].LastUse < FramesToKeep) continue;
            Free[i].Texture.Destroy();
            Free.RemoveAt(i);
        }
    }

    private static void Clear()
    {
        foreach (var (texture, _) in Free) texture.Destroy();
        Free.Clear();
    }
}
