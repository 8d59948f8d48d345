using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Clothes, measurements and posture of a person who has the hero's skeleton.</summary>
internal sealed record Clothes(string Name, Color Coat, Color Hat, Color Trim)
{
    public Color Face { get; init; } = new(0.97f, 0.86f, 0.74f);
    public Color Legs { get; init; } = new(0.20f, 0.19f, 0.30f);

    /// <summary>Length of the coat below the hips. A skirt reaches down to the shoes.</summary>
    public float Hem { get; init; } = 0.20f;
    public float Wide { get; init; } = 0.21f;

    /// <summary>
    /// Radius of the hat's brim. If <see cref="Top"/> is 0, the hat is instead folded from a sheet of paper, with a pointed tip.
    /// </summary>
    public float Brim { get; init; } = 0.28f;
    public float Crown { get; init; } = 0.20f;
    public float Top { get; init; } = 0.13f;

    /// <summary>Whether lines of a printed timetable run around the coat.</summary>
    public bool IsPrinted { get; init; }

    /// <summary>Whether the person wears round glasses that look like gauges.</summary>
    public bool HasGlasses { get; init; }

    /// <summary>Length of the stilts below the feet; 0 for none.</summary>
    public float Stilts { get; init; }

    public HeroGait Gait { get; init; } = HeroGait.Walk;

    /// <summary>Modifies every pose; for example, an angler sits and stretches out an arm.</summary>
    public Func<HeroPose, HeroPose> Bearing { get; init; } = static pose => pose;
}
