using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>How well somebody pays attention.</summary>
/// <param name="Reaction">Seconds between a sign and his answer, at best.</param>
/// <param name="Search">How many more his eye needs on average to find it.</param>
/// <param name="Timing">By how much he misses a moment that he has seen coming.</param>
/// <param name="Greed">How often one more blow seems worth it, 0 to 1.</param>
public sealed record Care(float Reaction, float Search = 0f, float Timing = 0f, float Greed = 0f)
{
    /// <summary>Nobody is quicker, and he never errs: whatever hits him can't be avoided.</summary>
    public static readonly Care Full = new(0.25f);

    /// <summary>Sees everything, too, and answers at the last moment.</summary>
    public static readonly Care Late = new(0.45f);

    public static readonly Care Careful = new(0.25f, 0.35f, 0.06f, 0.03f);
    public static readonly Care Ordinary = new(0.25f, 0.8f, 0.10f, 0.10f);
    public static readonly Care Careless = new(0.25f, 1.5f, 0.15f, 0.22f);
}

/// <summary>What a player has noticed by now. Nobody answers a sign in the moment in which it appears.</summary>
public class Sight(Care care, int seed = 1)
{
    private readonly Dictionary<object, Sign> signs = [];
    private readonly System.Random chance = new(seed);
    private float startledAt = float.NegativeInfinity;

    /// <summary>Whether he has noticed something. To be asked in every frame in which it is there: after a pause it is new.</summary>
    /// <param name="what">What shows itself.</param>
    /// <param name="patience">For so many seconds it doesn't trouble him yet.</param>
    public virtual bool Notices(object what, float patience = 0f)
    {
        var sign = Look(what);
        if (sign.Since <= startledAt && Time.Now >= startledAt + care.Reaction) return true;
        return !sign.IsIgnored && Time.Now >= MathF.Max(sign.NoticedAt, sign.Since + patience);
    }

    /// <summary>Whoever is hurt sees all that is there.</summary>
    public void Startle() => startledAt = Time.Now;

    /// <summary>By how many seconds he misses the moment for an answer to it; the same as long as it is there.</summary>
    public float ErrorFor(object what) => Look(what).Error;

    /// <summary>Seconds until he has turned to somebody else.</summary>
    public float Turn() => Delay(care.Search * 0.3f);

    private float Delay(float search) => care.Reaction - search * MathF.Log(1f - chance.NextSingle());

    private Sign Look(object what)
    {
        if (!signs.TryGetValue(what, out var sign) || Time.FrameCount > sign.SeenIn + 1)
            sign = new Sign(0, Time.Now, Time.Now + Delay(care.Search), care.Timing * Spread(), chance.NextSingle() < care.Greed);
        return signs[what] = sign with { SeenIn = Time.FrameCount };
    }

    /// <summary>Mostly between -1 and 1, seldom more.</summary>
    private float Spread() => MathF.Sqrt(-2f * MathF.Log(1f - chance.NextSingle())) * MathF.Cos(MathF.Tau * chance.NextSingle());

    private readonly record struct Sign(int SeenIn, float Since, float NoticedAt, float Error, bool IsIgnored);
}
