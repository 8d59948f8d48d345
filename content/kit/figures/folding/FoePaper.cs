using Engine;

namespace Vimbrel.Content;

/// <summary>The colours that all enemies share: the bright mark that shows where to hit, and the pale eyes.</summary>
internal static class FoePaper
{
    public static readonly Color Mark = new(1f, 0.66f, 0.12f), Eye = new(0.86f, 0.90f, 0.98f);
}
