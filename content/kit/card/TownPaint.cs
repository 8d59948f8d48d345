using Engine;

namespace Vimbrel.Content;

/// <summary>Colours of the clockwork town. Its inhabitants and clocks keep these colours in other worlds, too.</summary>
internal static class TownPaint
{
    public static readonly Color Signal = new(0.86f, 0.20f, 0.15f), Verdigris = new(0.34f, 0.66f, 0.56f), Ink = new(0.20f, 0.26f, 0.40f),
        Cream = new(0.98f, 0.93f, 0.80f), Soot = new(0.17f, 0.14f, 0.20f);
}
