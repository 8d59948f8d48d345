using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>How quickly and reliably a simulated player reacts to attacks.</summary>
/// <param name="Reaction">Shortest reaction time in seconds.</param>
/// <param name="Search">Average additional time in seconds that the player needs to notice the sign of an attack.</param>
/// <param name="Timing">Typical timing error in seconds of reactions to an expected moment.</param>
/// <param name="Greed">Probability, 0 to 1, that the player ignores a warning sign in order to attack once more.</param>
public sealed record Care(float Reaction, float Search = 0f, float Timing = 0f, float Greed = 0f)
{
    /// <summary>A player with the fastest human reaction who makes no errors. An attack that hits him can't be avoided.</summary>
    public static readonly Care Full = new(0.25f);

    /// <summary>A player who notices everything, but reacts at the last moment.</summary>
    public static readonly Care Late = new(0.45f);

    public static readonly Care Careful = new(0.25f, 0.35f, 0.06f, 0.03f);
    public static readonly Care Ordinary = new(0.25f, 0.8f, 0.10f, 0.10f);
    public static readonly Care Careless = new(0.25f, 1.5f, 0.15f, 0.22f);
}

/// <summary>Tracks which signs of danger a simulated player has noticed, always with a delay.</summary>
public class Sight(Care care, int seed = 1)
{
    private readonly Dictionary<object, Sign> signs = [];
    private readonly System.Random chance = new(seed);
    private float startledAt = float.NegativeInfinity;

    /// <summary>
    /// Returns whether the simulated player, who needs some time to react, has noticed a visible sign. Must be called in every frame in
    /// which the sign is visible; after a gap, it counts as a new sign.
    /// </summary>
    /// <param name="patience">Seconds for which the sign is ignored.</param>
    public virtual bool Notices(object what, float patience = 0f)
    {
        var sign = Look(what);
        if (sign.Since <= startledAt && Time.Now >= startledAt + care.Reaction) return true;
        return !sign.IsIgnored && Time.Now >= MathF.Max(sign.NoticedAt, sign.Since + patience);
    }

    /// <summary>Called when the hero has been hurt. The simulated player then notices all current signs of danger at once.</summary>
    public void Startle() => startledAt = Time.Now;

    /// <summary>Returns the timing error in seconds for the reaction to a sign. It stays the same while the sign is visible.</summary>
    public float ErrorFor(object what) => Look(what).Error;

    /// <summary>Returns the seconds needed to turn to another enemy.</summary>
    public float Turn() => Delay(care.Search * 0.3f);

    private float Delay(float search) => care.Reaction - search * MathF.Log(1f - chance.NextSingle());

    private Sign Look(object what)
    {
        if (!signs.TryGetValue(what, out var sign) || Time.FrameCount > sign.SeenIn + 1)
            sign = new Sign(0, Time.Now, Time.Now + Delay(care.Search), care.Timing * Spread(), chance.NextSingle() < care.Greed);
        return signs[what] = sign with { SeenIn = Time.FrameCount };
    }

    /// <summary>Returns a normally distributed random number with a standard deviation of 1.</summary>
    private float Spread() => MathF.Sqrt(-2f * MathF.Log(1f - chance.NextSingle())) * MathF.Cos(MathF.Tau * chance.NextSingle());

    private readonly record struct Sign(int SeenIn, float Since, float NoticedAt, float Error, bool IsIgnored);
}
