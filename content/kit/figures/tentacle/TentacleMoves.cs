using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The tentacle's animation clips. In an attack, the swing starts after 70 % of the clip, and the hit lands just before the end.
/// </summary>
internal sealed class TentacleMoves(TentacleRig rig)
{
    /// <summary>
    /// Length of the attack clip in seconds. If the clip starts 0.64 s after a beat of the music, the hit lands 2 s after that beat.
    /// </summary>
    public const float StrikeLength = 1.442f;

    private readonly ClipMaker film = new(rig.Puppet);

    private static TentaclePose Up => new()
    {
        Root = new(-6f, 0f, 0f), Stem = new(-26f, 0f, 0f), Top = new(62f, 0f, 0f), Rise = new(0f, 0.25f, 0f)
    };
    private static TentaclePose Below => new() { Rise = new(-4.9f, 0f, 0f), Stem = new(0f, 160f, 0f) };
    private static TentaclePose Down => new()
    {
        Root = new(88f, 0f, 0f), Stem = new(10f, 0f, 0f), Top = new(2f, 0f, 0f), Rise = new(0f, 0.9f, 0f)
    };

    public AnimationClip Idle() =>
        film.Film("Idle", 2f, true, null, time =>
            rig.Show(Up with { Wave = new(46f, 52f, time / 2f), Rise = new(0f, 0.25f + 0.15f * MathF.Sin(time / 2f * MathF.Tau), 0f) }));

    public AnimationClip Hidden() => film.Film("Hidden", 0.5f, true, null, _ => rig.Show(Below));

    public AnimationClip Show() => Play("Show", 1.2f, new Score<TentaclePose>()
        .At(0f, Below)
        .At(0.36f, new TentaclePose { Stem = new(0f, 20f, 0f), Rise = new(0.35f, 0f, 0f) })
        .At(0.56f, Up with { Stem = new(-50f, 0f, 10f), Top = new(-40f, 0f, 0f), Rise = new(0f, 0.9f, 0f), Wave = new(20f, 30f, 0.3f) })
        .At(0.82f, Up with { Stem = new(-10f, 0f, -8f), Top = new(96f, 0f, 0f), Rise = new(0f, 0.4f, 0f), Wave = new(30f, 40f, 0.7f) })
        .At(1.2f, Up with { Wave = new(46f, 52f, 1f) }));

    /// <summary>Clip in which the tentacle draws back twice, then slams down at full length.</summary>
    public AnimationClip Attack() => Play("Attack", StrikeLength, new Score<TentaclePose>()
        .At(0f, Up with { Wave = new(30f, 30f, 0f) })
        .At(0.22f, Up with { Root = new(10f, 0f, 0f), Stem = new(10f, 0f, 0f), Top = new(80f, 0f, 0f), Rise = new(0f, 0f, 0f) })
        .At(0.66f, new TentaclePose
        {
            Root = new(-24f, 0f, 0f), Stem = new(-58f, 0f, 0f), Top = new(-70f, 0f, 0f), Rise = new(0f, 0.5f, 0f)
        })
        .At(0.96f, new TentaclePose
        {
            Root = new(-28f, 0f, 0f), Stem = new(-68f, 0f, 0f), Top = new(-92f, 0f, 0f), Rise = new(0.05f, 0.2f, 0f)
        })
        .At(1.16f, new TentaclePose
        {
            Root = new(26f, 0f, 0f), Stem = new(-22f, 0f, 0f), Top = new(-110f, 0f, 0f), Rise = new(0.05f, 0f, 0f)
        })
        .At(1.28f, new TentaclePose { Root = new(70f, 0f, 0f), Stem = new(18f, 0f, 0f), Top = new(-50f, 0f, 0f), Rise = new(0f, 0f, 0f) })
        .At(StrikeLength * 0.943f, Down with { Root = new(90f, 0f, 0f), Rise = new(0f, 0f, 0f) })
        .At(StrikeLength, Down with { Stem = new(-4f, 0f, 0f), Top = new(24f, 0f, 0f), Rise = new(0f, 0.6f, 0f) }));

    /// <summary>
    /// Clip in which the tentacle pulls at its head, which is stuck in the ground. The head is an open bud now and can be hit.
    /// </summary>
    public AnimationClip Weak() => film.Film("Weak", 1.2f, true, null, time =>
    {
        var (pull, late) = (MathF.Max(MathF.Sin(time / 1.2f * MathF.Tau), -0.2f), MathF.Sin(time / 1.2f * MathF.Tau * 2f - 1f));
        rig.Show(Down with
        {
            Root = new(86f - 26f * pull, 0f, 0f), Stem = new(2f + 10f * pull, 0f, 7f * late), Top = new(16f + 42f * pull, 0f, -9f * late),
            Wave = new(10f, 16f, time / 1.2f)
        });
    });

    /// <summary>Clip in which the tentacle twists itself back into the ground.</summary>
    public AnimationClip Hide() => Play("Hide", 1.0f, new Score<TentaclePose>()
        .At(0f, Up)
        .At(0.22f, Up with { Root = new(-10f, 0f, 0f), Stem = new(-20f, 0f, 0f), Top = new(-10f, 0f, 0f), Rise = new(0.20f, 0f, 0f) })
        .At(0.45f, new TentaclePose { Stem = new(0f, 60f, 0f), Rise = new(-0.6f, 0f, 0f) })
        .At(0.86f, Below)
        .At(1f, Below));

    /// <summary>Clip in which the tentacle lashes out once more, then collapses.</summary>
    public AnimationClip Death() => Play("Death", 1.5f, new Score<TentaclePose>()
        .At(0f, Up)
        .At(0.14f, Up with { Root = new(-20f, 0f, 14f), Stem = new(-80f, 0f, 40f), Top = new(-120f, 0f, 30f), Rise = new(0.1f, 1f, 0f) })
        .At(0.38f, Up with { Root = new(14f, 0f, -24f), Stem = new(20f, 0f, -90f), Top = new(60f, 0f, -110f), Rise = new(0.1f, 1f, 0f) })
        .At(0.60f, Up with { Root = new(0f, 0f, 16f), Stem = new(-30f, 0f, 70f), Top = new(-30f, 0f, 130f), Rise = new(0f, 0.8f, 0f) })
        .At(1.05f, new TentaclePose
        {
            Root = new(56f, 0f, 10f), Stem = new(74f, 0f, 60f), Top = new(60f, 0f, 130f), Rise = new(-0.5f, 1f, 0f)
        })
        .At(1.18f, new TentaclePose
        {
            Root = new(52f, 0f, 10f), Stem = new(66f, 0f, 58f), Top = new(56f, 0f, 124f), Rise = new(-0.45f, 1f, 0f)
        })
        .At(1.5f, new TentaclePose { Root = new(60f, 0f, 10f), Stem = new(78f, 0f, 60f), Top = new(66f, 0f, 134f),
            Rise = new(-0.7f, 1f, 0f) }));

    private AnimationClip Play(string name, float length, Score<TentaclePose> score) =>
        film.Film(name, length, false, null, time => rig.Show(score.Read(time)));
}
