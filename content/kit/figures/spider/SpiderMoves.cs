using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The spider's animation clips. The game relies on their lengths and on the times of their key moments.</summary>
internal sealed class SpiderMoves(SpiderRig rig)
{
    /// <summary>Speed of the walking clips in units per second. If a spider moves faster, the game plays the clips faster.</summary>
    public const float Pace = 2.1f;

    /// <summary>Text of the animation event that is raised when the spider rears up to spit.</summary>
    public const string Rears = "Rears";

    private const float Round = 0.36f, OnGround = 0.56f;

    private readonly ClipMaker film = new(rig.Puppet, rig.Loose);

    private static SpiderPose Stand => SpiderPose.Stand;

    private static SpiderPose Hanging => Stand with
    {
        Feet = new(0.55f, 0.10f, 1f), Front = new(0.08f, 0.05f, 0.2f), Tail = new(-14f, 0f, 0f)
    };

    public AnimationClip Rest() => Loop("Stand", 1.6f, static time =>
    {
        var (breath, twitch) = (MathF.Sin(time / 1.6f * MathF.Tau), MathF.Max(MathF.Sin(time / 1.6f * MathF.Tau * 3f), 0f));
        return Stand with
        {
            Body = new(0f, 0.018f * breath, 0f), Tail = new(4f * breath, 0f, 0f),
            Head = new(3f * breath, 8f * MathF.Sin(time / 1.6f * MathF.Tau), 0f), Front = new(0.02f * twitch, 0.035f * twitch, 0f)
        };
    });

    /// <summary>Clip in which the spider walks in the given direction. Four feet carry the body while the other four are lifted.</summary>
    public AnimationClip Go(string name, Vector3 way)
    {
        var stride = way * (Pace * Round * OnGround);
        return film.Film(name, Round * 2f, true, time => way * (Pace * time), time =>
        {
            var beat = MathF.Sin(time / Round * MathF.Tau * 2f);
            var roll = MathF.Sin(time / Round * MathF.Tau);
            rig.Show(Stand with
            {
                Body = new(0f, -0.015f + 0.014f * beat, 0f), BodyTurn = new(4f * way.z, 3f * roll, 2.5f * roll - 4f * way.x),
                Tail = new(3f * beat, -7f * roll, 0f), Head = new(-3f * beat, 3f * roll, 0f)
            }, leg =>
            {
                // Neighbouring feet are never lifted at the same time. The hind feet are slightly ahead in the cycle.
                var phase = time / Round + ((leg + leg / 2) % 2 == 0 ? 0f : 0.5f) + leg / 2 * 0.04f;
                phase -= MathF.Floor(phase);
                if (phase < OnGround) return stride * (0.5f - phase / OnGround);
                var off = (phase - OnGround) / (1f - OnGround);
                return stride * (off * off * (3f - 2f * off) - 0.5f) + Vector3.Up * (0.15f * MathF.Sin(off * MathF.PI));
            });
        });
    }

    public AnimationClip Frozen() => Loop("Frozen", 0.5f, static _ => Hanging with { Body = new(0f, 9f, 0f) });

    /// <summary>
    /// Clip in which the spider descends from the ceiling on a thread. The spider can be hit from the middle of the clip on, and stands
    /// after four fifths of it.
    /// </summary>
    public AnimationClip Spawn() => Play("Spawn", 1.7f, new Score<SpiderPose>()
        .At(0f, Hanging with { Body = new(0f, 9f, 0f), Thread = new(3f, 0f, 0f) })
        .At(0.66f, Hanging with { Body = new(0f, 1.45f, 0f), BodyTurn = new(12f, 60f, 0f), Thread = new(10f, 0f, 0f) })
        .At(0.82f, Hanging with
        {
            Body = new(0f, 1.60f, 0f), BodyTurn = new(-6f, 30f, 0f), Thread = new(10f, 0f, 0f), Feet = new(0.80f, -0.04f, 1f)
        })
        .At(1.10f, Hanging with
        {
            Body = new(0f, 1.42f, 0f), BodyTurn = new(0f, -8f, 0f), Thread = new(10f, 0f, 0f), Feet = new(0.95f, -0.08f, 1f)
        })
        .At(1.34f, Stand with { Body = new(0f, 0.04f, 0f), Feet = new(1.05f, 0f, 0.4f), Thread = new(7f, 0f, 0f) })
        .At(1.42f, Stand with
        {
            Body = new(0f, -0.20f, 0f), Feet = new(1.18f, 0f, 0f), Tail = new(16f, 0f, 0f), Head = new(-10f, 0f, 0f),
            Thread = new(1f, 0f, 0f)
        })
        .At(1.54f, Stand with { Body = new(0f, 0.04f, 0f), Tail = new(-8f, 0f, 0f) })
        .At(1.7f, Stand));

    /// <summary>
    /// Clip in which the spider hops in time with the music. It leaves the ground after 28 % of the clip and lands after 68 %.
    /// </summary>
    public AnimationClip SmallJump() => Play("SmallJump", 0.56666666f, new Score<SpiderPose>()
        .At(0f, Stand)
        .At(0.12f, Stand with
        {
            Body = new(0f, -0.17f, -0.05f), BodyTurn = new(-6f, 0f, 0f), Tail = new(14f, 0f, 0f), Feet = new(1.08f, 0f, 0f)
        })
        .At(0.19f, Stand with
        {
            Body = new(0f, 0.10f, 0.04f), BodyTurn = new(-14f, 0f, 0f), Feet = new(0.86f, -0.05f, 0.9f), Front = new(0.12f, 0.12f, 0f)
        })
        .At(0.30f, Stand with
        {
            Body = new(0f, 0.10f, 0f), BodyTurn = new(2f, 0f, 0f), Feet = new(0.80f, 0.05f, 1f), Front = new(0.08f, 0.10f, 0f),
            Tail = new(-12f, 0f, 0f)
        })
        .At(0.39f, Stand with
        {
            Body = new(0f, -0.13f, 0.02f), BodyTurn = new(8f, 0f, 0f), Feet = new(1.14f, 0f, 0f), Tail = new(12f, 0f, 0f)
        })
        .At(0.48f, Stand with { Body = new(0f, 0.03f, 0f), Tail = new(-5f, 0f, 0f) })
        .At(0.56666666f, Stand));

    /// <summary>Clip in which the spider waits between two hops, with one foot off the ground.</summary>
    public AnimationClip Listen() => Loop("Listen", 0.72f, static time =>
    {
        var sway = MathF.Sin(time / 0.72f * MathF.Tau);
        return Stand with
        {
            Body = new(0.015f * sway, -0.07f, 0f), BodyTurn = new(-4f, 0f, 3f * sway), Head = new(-6f, 5f * sway, 0f),
            Feet = new(1.06f, 0f, 0f), Front = new(0.05f, 0.07f, 0f), Tail = new(8f, 0f, 0f)
        };
    });

    /// <summary>Clip in which the spider crouches, with forelegs spread and fangs bared. Only the forelegs and the head tremble.</summary>
    public AnimationClip Threaten() => Loop("Threaten", 0.36f, static time =>
    {
        var tremble = MathF.Sin(time / 0.36f * MathF.Tau * 3f);
        return Stand with
        {
            Body = new(0f, -0.15f, -0.10f), BodyTurn = new(-24f, 0f, 0f), Head = new(-16f + 2f * tremble, 0f, 0f),
            Feet = new(1.16f, 0f, 0f), Front = new(0.16f, 0.52f + 0.02f * tremble, -0.5f), Tail = new(22f, 0f, 0f)
        };
    });

    /// <summary>
    /// Clip in which the spider leaps at its target, fangs first. The leap takes the first two fifths of the clip; the rest is recovery.
    /// </summary>
    public AnimationClip AttackJump() => Play("AttackJump", 1.6666666f, new Score<SpiderPose>()
        .At(0f, Stand with { Body = new(0f, -0.12f, -0.06f), BodyTurn = new(-10f, 0f, 0f) })
        .At(0.08f, Stand with
        {
            Body = new(0f, 0.12f, 0.06f), BodyTurn = new(-34f, 0f, 0f), Feet = new(0.95f, -0.10f, 0.9f), Front = new(0.18f, 0.30f, 0f)
        })
        .At(0.36f, Stand with
        {
            Body = new(0f, 0.12f, 0f), BodyTurn = new(-20f, 0f, 0f), Head = new(-20f, 0f, 0f), Feet = new(1.12f, 0.10f, 1f),
            Front = new(0.24f, 0.42f, -0.2f), Tail = new(24f, 0f, 0f)
        })
        .At(0.58f, Stand with
        {
            Body = new(0f, 0.08f, 0.05f), BodyTurn = new(26f, 0f, 0f), Head = new(10f, 0f, 0f), Feet = new(1.05f, 0f, 0.8f),
            Front = new(0.20f, 0.16f, 0.3f), Tail = new(-20f, 0f, 0f)
        })
        .At(0.68f, Stand with
        {
            Body = new(0f, -0.22f, 0.08f), BodyTurn = new(16f, 0f, 0f), Head = new(14f, 0f, 0f), Feet = new(1.22f, 0f, 0f),
            Front = new(0.14f, 0f, 0.2f), Tail = new(20f, 0f, 0f)
        })
        .At(0.95f, Stand with
        {
            Body = new(0f, -0.18f, 0.05f), BodyTurn = new(10f, 4f, 3f), Feet = new(1.20f, 0f, 0f), Tail = new(12f, 0f, 0f)
        })
        .At(1.15f, Stand with
        {
            Body = new(0f, -0.20f, 0.04f), BodyTurn = new(10f, -5f, -3f), Feet = new(1.18f, 0f, 0f), Tail = new(14f, 0f, 0f)
        })
        .At(1.42f, Stand with { Body = new(0f, 0.03f, 0f), Tail = new(-6f, 0f, 0f) })
        .At(1.6666666f, Stand));

    /// <summary>
    /// Clip in which the spider rears up, brings its abdomen forwards and spits after 0.667 seconds. The clip ends in this pose, so that
    /// the spider can fire several shots.
    /// </summary>
    public AnimationClip WebAttack() => Play("WebAttack", 1.0833334f, new Score<SpiderPose>()
        .At(0f, Stand)
        .At(0.20f, Stand with { Body = new(0f, -0.12f, 0.04f), BodyTurn = new(12f, 0f, 0f), Tail = new(-10f, 0f, 0f) })
        .At(0.50f, Stand with
        {
            Body = new(0f, 0.17f, -0.10f), BodyTurn = new(-40f, 0f, 0f), Head = new(24f, 0f, 0f), Front = new(0.14f, 0.46f, -0.1f),
            Tail = new(-46f, 0f, 0f)
        })
        .At(0.60f, Stand with
        {
            Body = new(0f, 0.19f, -0.14f), BodyTurn = new(-46f, 0f, 0f), Head = new(26f, 0f, 0f), Front = new(0.10f, 0.50f, -0.2f),
            Tail = new(-38f, 0f, 0f)
        })
        .At(0.68f, Stand with
        {
            Body = new(0f, 0.13f, 0.02f), BodyTurn = new(-30f, 0f, 0f), Head = new(22f, 0f, 0f), Front = new(0.22f, 0.40f, 0f),
            Tail = new(-76f, 0f, 0f)
        })
        .At(0.86f, Stand with
        {
            Body = new(0f, 0.16f, -0.06f), BodyTurn = new(-38f, 0f, 0f), Head = new(24f, 0f, 0f), Front = new(0.15f, 0.44f, -0.1f),
            Tail = new(-62f, 0f, 0f)
        })
        .At(1.0833334f, Stand with { Body = new(0f, 0.16f, -0.06f), BodyTurn = new(-38f, 0f, 0f), Head = new(24f, 0f, 0f),
            Front = new(0.15f, 0.44f, -0.1f), Tail = new(-64f, 0f, 0f) }))
        .Call(0.02f, nameof(AnimationEventHandler.HandleAnimationEvent), text: Rears);

    /// <summary>Clip in which the spider is thrown back. It lands after a quarter of the clip, then gets up.</summary>
    public AnimationClip Knockback() => Play("Knockback", 0.866f, new Score<SpiderPose>()
        .At(0f, Stand with { BodyTurn = new(-10f, 0f, 0f) })
        .At(0.08f, Stand with
        {
            Body = new(0f, 0.10f, -0.08f), BodyTurn = new(-36f, 10f, 8f), Head = new(-18f, 0f, 0f), Feet = new(1.12f, 0.06f, 0.9f),
            Front = new(0.12f, 0.34f, -0.2f), Tail = new(-20f, 0f, 0f)
        })
        .At(0.24f, Stand with
        {
            Body = new(0f, -0.17f, -0.04f), BodyTurn = new(-8f, 8f, 6f), Feet = new(1.20f, 0f, 0f), Tail = new(18f, 0f, 0f)
        })
        .At(0.42f, Stand with
        {
            Body = new(0f, -0.12f, 0f), BodyTurn = new(4f, -9f, -4f), Head = new(0f, -14f, 0f), Feet = new(1.10f, 0f, 0f)
        })
        .At(0.62f, Stand with { Body = new(0f, -0.02f, 0f), BodyTurn = new(0f, 6f, 2f), Head = new(0f, 12f, 0f) })
        .At(0.866f, Stand));

    private static SpiderPose OnBack => Stand with
    {
        Body = new(0f, -0.12f, 0f), BodyTurn = new(0f, 0f, 180f), Feet = new(0.62f, -0.02f, 1f), Tail = new(-10f, 0f, 0f)
    };

    /// <summary>Clip in which the spider lies on its back with its legs in the air, so that the mark on its belly is exposed.</summary>
    public AnimationClip Weak() => film.Film("Weak", 1.2f, true, null, time =>
    {
        var at = time / 1.2f * MathF.Tau;
        rig.Show(OnBack with
        {
            BodyTurn = new(5f * MathF.Sin(at), 4f * MathF.Sin(at * 2f), 180f + 7f * MathF.Cos(at)),
            Tail = new(-10f + 8f * MathF.Sin(at * 2f), 0f, 0f), Head = new(10f * MathF.Sin(at * 2f + 1f), 0f, 0f)
        },
            leg => new Vector3(0.07f * MathF.Sin(at * 2f + leg * 1.7f), -0.06f * MathF.Sin(at * 3f + leg * 2.3f),
                0.07f * MathF.Cos(at * 2f + leg * 1.1f)));
    });

    /// <summary>Clip in which the spider rocks, rolls over and stands up.</summary>
    public AnimationClip RecoverFromWeak() => Play("RecoverFromWeak", 1f, new Score<SpiderPose>()
        .At(0f, OnBack)
        .At(0.22f, OnBack with { BodyTurn = new(0f, 0f, 212f), Feet = new(0.5f, -0.02f, 1f) })
        .At(0.42f, OnBack with { Body = new(0f, 0.02f, 0f), BodyTurn = new(0f, 0f, 120f), Feet = new(0.95f, -0.05f, 1f) })
        .At(0.56f, Stand with { Body = new(0f, 0.22f, 0f), BodyTurn = new(0f, 0f, 30f), Feet = new(0.95f, 0f, 1f) })
        .At(0.68f, Stand with { Body = new(0f, -0.18f, 0f), Feet = new(1.18f, 0f, 0f), Tail = new(14f, 0f, 0f) })
        .At(0.82f, Stand with { Body = new(0f, 0.03f, 0f), Tail = new(-6f, 0f, 0f) })
        .At(1f, Stand));

    /// <summary>Clip in which the spider tumbles through the air, curled up, after the final hit.</summary>
    public AnimationClip Tumble() => Loop("FlyToDeath", 0.5f, static time => Stand with
    {
        Body = new(0f, 0.05f, 0f), BodyTurn = new(-360f * time / 0.5f, 0f, 0f), Feet = new(0.42f, 0.08f, 1f), Front = new(0f, 0f, 0.3f),
        Tail = new(-50f, 0f, 0f), Head = new(40f, 0f, 0f),
    });

    /// <summary>Clip in which the spider escapes up its thread.</summary>
    public AnimationClip Escape() => Play("Escape", 2.3333333f, new Score<SpiderPose>()
        .At(0f, Stand)
        .At(0.30f, Stand with
        {
            Body = new(0f, -0.17f, 0f), BodyTurn = new(-16f, 0f, 0f), Head = new(-24f, 0f, 0f), Tail = new(20f, 0f, 0f)
        })
        .At(0.55f, Stand with
        {
            Body = new(0f, -0.19f, 0f), BodyTurn = new(-20f, 0f, 0f), Head = new(-30f, 0f, 0f), Thread = new(10f, 0f, 0f)
        })
        .At(0.80f, Hanging with
        {
            Body = new(0f, 0.80f, 0f), BodyTurn = new(-8f, 20f, 0f), Thread = new(10f, 0f, 0f), Feet = new(0.70f, -0.10f, 1f)
        })
        .At(1.10f, Hanging with { Body = new(0f, 0.95f, 0f), BodyTurn = new(6f, -30f, 0f), Thread = new(10f, 0f, 0f) })
        .At(1.60f, Hanging with { Body = new(0f, 3.6f, 0f), BodyTurn = new(0f, 30f, 0f), Thread = new(7f, 0f, 0f) })
        .At(2.2f, Hanging with { Body = new(0f, 9f, 0f), BodyTurn = new(0f, 120f, 0f), Thread = new(3f, 0f, 0f) }));

    public AnimationClip Dance() => Loop("Dance", 1f, static time =>
    {
        var (side, beat) = (MathF.Sin(time * MathF.Tau), MathF.Abs(MathF.Sin(time * MathF.Tau)));
        return Stand with
        {
            Body = new(0.11f * side, -0.08f + 0.14f * beat, 0f), BodyTurn = new(-8f, 12f * side, -12f * side),
            Tail = new(14f * beat, -18f * side, 0f), Head = new(-8f, -10f * side, 0f), Front = new(0.06f, 0.34f * beat, 0f)
        };
    });

    public AnimationClip Shake() => Play("Recover", 1f, new Score<SpiderPose>()
        .At(0f, Stand with { Body = new(0f, -0.10f, 0f) })
        .At(0.2f, Stand with { Body = new(0f, -0.06f, 0f), BodyTurn = new(0f, 14f, 8f) })
        .At(0.34f, Stand with { Body = new(0f, -0.06f, 0f), BodyTurn = new(0f, -14f, -8f) })
        .At(0.48f, Stand with { Body = new(0f, -0.04f, 0f), BodyTurn = new(0f, 10f, 6f) })
        .At(0.62f, Stand with { BodyTurn = new(0f, -6f, -3f) })
        .At(1f, Stand));

    private AnimationClip Play(string name, float length, Score<SpiderPose> score) =>
        film.Film(name, length, false, null, time => rig.Show(score.Read(time)));
    private AnimationClip Loop(string name, float length, Func<float, SpiderPose> pose) =>
        film.Film(name, length, true, null, time => rig.Show(pose(time)));
}
