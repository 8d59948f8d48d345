using Engine;

namespace Vimbrel.Content;

/// <summary>Creates the materials of characters. Parts of the HUD can lie above the scenery, but below all characters.</summary>
internal static class FigureCard
{
    /// <summary>The stencil bit of all pixels that show a character.</summary>
    private const byte Marked = 4;

    /// <summary>The stencil test for materials that characters cover, even if these are farther from the camera.</summary>
    public static StencilTest Below => StencilTest.Where(StencilComparison.NotEqual, Marked, Marked);

    public static Material Make(string name) => new("Level/Paper")
    {
        Name = name,
        Stencil = StencilTest.Mark(Marked, Marked),
        // Drawn after all other solid objects, so that hidden parts of characters aren't marked.
        RenderQueue = RenderQueue.FirstTransparent - 1,
    };
}
