using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Parameters of the hero's walk or run. A cycle has two steps and starts with the left heel on the ground. Planted feet move back exactly
/// as fast as the hero moves forwards.
/// </summary>
internal readonly record struct HeroGait(float Speed, float Round, float Stance, float Lift, float Bob, float Lean, float Swing, bool IsRun)
{
    public static readonly HeroGait Walk = new(1.7f, 0.66f, 0.56f, 0.09f, 0.022f, 5f, 30f, false);
    public static readonly HeroGait Run = new(4.2f, 0.48f, 0.27f, 0.20f, 0.055f, 23f, 58f, true);

    public float WayOnGround => Speed * Round * Stance;

    /// <param name="time">Time in seconds.</param>
    /// <param name="isArmed">Whether the hero holds the sword in his hand.</param>
    public HeroPose At(float time, bool isArmed)
    {
        var round = time / Round;
        var wave = MathF.Cos(round * MathF.Tau);
        // The body is highest above the planted foot when walking, and between two steps when running.
        var beat = IsRun ? MathF.Cos((round - Stance * 0.5f) * 2f * MathF.Tau) : MathF.Cos((round - 0.04f) * 2f * MathF.Tau);
        var sway = MathF.Sin((round - 0.02f) * MathF.Tau);
        var pose = HeroPose.Easy with
        {
            Hips = new(-0.018f * sway, (IsRun ? -0.085f : -0.055f) - Bob * beat, IsRun ? 0.03f : 0f),
            HipsTurn = new(Lean * 0.4f, (IsRun ? 14f : 9f) * wave, 3f * sway),
            Chest = new(Lean * 0.6f + 2f * beat, (IsRun ? -30f : -18f) * wave, -4f * sway),
            Look = new(IsRun ? 5f : 2f + 1.5f * beat, 0f, -2f * sway),
            LeftArm = Arm(-wave),
            RightArm = Arm(wave),
        };
        (pose.LeftFoot, pose.LeftSole) = Foot(round, -1f);
        (pose.RightFoot, pose.RightSole) = Foot(round + 0.5f, 1f);
        if (!isArmed) return pose with { Blade = new(10f, 50f, 0f) };
        // The blade never touches the ground. When the hero runs, it trails behind him.
        return IsRun
            ? pose with { RightArm = new(42f, -22f + 12f * wave, 0.93f), Blade = new(58f + 5f * wave, -82f + 6f * beat, 0f) }
            : pose with { RightArm = new(27f, 24f + 12f * wave, 0.86f), Blade = new(24f, 74f + 4f * beat, 0f) };
    }

    private Vector3 Arm(float ahead) => IsRun ? new(20f, 10f + Swing * ahead, 0.72f + 0.04f * ahead) : new(16f, 8f + Swing * ahead, 0.93f);

    private (Vector3 Foot, Vector3 Sole) Foot(float round, float side)
    {
        round -= MathF.Floor(round);
        float half = WayOnGround * 0.5f, middle = IsRun ? -0.02f : 0.01f, across = side * (IsRun ? 0.065f : 0.095f);
        if (round < Stance)
        {
            var on = round / Stance;
            var heel = IsRun ? Rise(on, 0.35f, 1f) * 48f : Rise(on, 0.62f, 1f) * 46f - (1f - Rise(on, 0f, 0.18f)) * 20f;
            return (new Vector3(across, 0f, middle + half - on * WayOnGround), new Vector3(heel, 6f, 0f));
        }

        var off = (round - Stance) / (1f - Stance);
        // When the foot lifts off and when it lands, it moves backwards as fast as the ground does relative to the hero, so that it doesn't
        // slide.
        var slip = Speed * Round * (1f - Stance);
        float t2 = off * off, t3 = t2 * off;
        var ahead = (2f * t3 - 3f * t2 + 1f) * -half + (t3 - 2f * t2 + off) * -slip * 0.7f + (3f * t2 - 2f * t3) * half +
            (t3 - t2) * -slip * 0.7f;
        var lift = MathF.Pow(MathF.Sin(off * MathF.PI), IsRun ? 0.9f : 1.2f) * Lift * (IsRun ? 1.25f - off * 0.5f : 1f);
        var sole = IsRun ? 48f + 30f * MathF.Sin(off * MathF.PI) - Rise(off, 0.25f, 1f) * 48f : 46f - Rise(off, 0f, 0.75f) * 66f;
        return (new Vector3(across, lift, middle + ahead), new Vector3(sole, 6f, 0f));
    }

    private static float Rise(float at, float from, float to)
    {
        var t = Math.Clamp((at - from) / (to - from), 0f, 1f);
        return t * t * (3f - 2f * t);
    }
}
