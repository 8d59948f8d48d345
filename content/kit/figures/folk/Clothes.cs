using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>What somebody wears who is cut from the knight's pattern in other card, and how he bears himself.</summary>
internal sealed record Clothes(string Name, Color Coat, Color Hat, Color Trim)
{
    public Color Face { get; init; } = new(0.97f, 0.86f, 0.74f);
    public Color Legs { get; init; } = new(0.20f, 0.19f, 0.30f);

    /// <summary>How far the coat hangs down from the hips, and how wide it is there. A skirt ends at the shoes.</summary>
    public float Hem { get; init; } = 0.20f;
    public float Wide { get; init; } = 0.21f;

    /// <summary>Measures of the hat: a top hat is high, a straw hat wide, and one without a top is folded from a sheet.</summary>
    public float Brim { get; init; } = 0.28f;
    public float Crown { get; init; } = 0.20f;
    public float Top { get; init; } = 0.13f;

    /// <summary>Lines of a timetable run round him.</summary>
    public bool IsPrinted { get; init; }

    /// <summary>Round glasses, each with a needle.</summary>
    public bool HasGlasses { get; init; }

    /// <summary>How far the ground is below his feet.</summary>
    public float Stilts { get; init; }

    public HeroGait Gait { get; init; } = HeroGait.Walk;

    /// <summary>Changes every pose: who holds a rod sits and stretches an arm.</summary>
    public Func<HeroPose, HeroPose> Bearing { get; init; } = static pose => pose;
}
