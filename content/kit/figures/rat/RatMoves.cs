/*
 * Films the rat's clips by posing one shared rig at different times. Some clips read their pose
 * from a score of RatPose keys, others calculate it from the time; both end in rig.Show, which
 * turns the pose into bone rotations for the ClipMaker. Play is the path for clips without a turn,
 * and Turning adds the turn and the steps of the paws. The clips follow one another in
 * RatController, so several start or end in the pose Out to fit together.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The rat's animation clips: surfacing, aiming, breathing in, sneezing and digging itself in.</summary>
internal sealed class RatMoves(RatRig rig)
{
    /// <summary>
    /// Length in seconds (15 frames) and angle in degrees of one turn clip, from which the game calculates how the rat aims.
    /// </summary>
    public const float TurnLength = 0.5f, TurnAngle = 53f;

    private const string Tell = "HandleAnimationEvent";

    private readonly ClipMaker film = new(rig.Puppet, rig.Loose);

    private static RatPose Out => RatPose.Out;

    /// <summary>
    /// The hidden pose. Held.x is 1, so the paws move with the chest instead of staying at the rim,
    /// and their heights count from 0.46 below the chest: 0.62 means 0.16 above it.
    /// </summary>
    private static RatPose Below => Out with
    {
        Hips = new(0f, -1.75f, 0f), Held = new(1f, 0.7f, 0f), LeftPaw = new(-0.18f, 0.62f, 0.20f), RightPaw = new(0.18f, 0.62f, 0.20f)
    };

    public AnimationClip Burrowed() => film.Film("Burrowed", 0.5f, true, null, _ => rig.Show(Below));

    /// <summary>Clip in which the rat bursts out of the ground, spinning like a drill, and holds on to the rim.</summary>
    public AnimationClip Surface() => Play("Surfacing", 1.0f, new Score<RatPose>()
        .At(0f, Below with { HipsTurn = new(0f, -360f, 0f) })
        .At(0.22f, Below with
        {
            Hips = new(0f, -0.35f, 0f), HipsTurn = new(0f, -140f, 0f), LeftPaw = new(-0.10f, 1.02f, 0.10f),
            RightPaw = new(0.10f, 1.02f, 0.10f), Head = new(-40f, 0f, 0f), Back = default
        })
        .At(0.38f, Below with
        {
            Hips = new(0f, 0.44f, 0f), HipsTurn = new(-6f, -20f, 0f), LeftPaw = new(-0.46f, 0.78f, 0.10f),
            RightPaw = new(0.46f, 0.78f, 0.10f), Head = new(-34f, 0f, 0f), Back = new(-14f, 0f, 0f), Breath = new(30f, 0.6f, 0f)
        })
        .At(0.56f, Out with { Hips = new(0f, -0.12f, 0f), HipsTurn = new(16f, 0f, 0f), Back = new(26f, 0f, 0f), Head = new(-10f, 0f, 0f) })
        .At(0.72f, Out with { Hips = new(0f, 0.06f, 0f) })
        .At(1f, Out));

    /// <summary>
    /// Clip in which the rat sniffs at its target. With a direction of -1 or 1, the rat also turns left or right, paw over paw.
    /// </summary>
    public AnimationClip Aim(int direction) =>
        Turning(direction switch { 0 => "Aim", < 0 => "AimLeft", _ => "AimRight" }, TurnLength, true, direction, static time =>
    {
        // One full wave fits into TurnLength, so the looping clip ends as it began. At 0.125
        // seconds, sin is 1: the hips are 0.010 higher, the head is at -13 degrees and the mouth
        // is open by 10.
        var (sin, cos) = MathF.SinCos(time / TurnLength * MathF.Tau);
        return Out with
        {
            Hips = Out.Hips + new Vector3(0f, 0.010f * sin, 0f), Head = new(-16f + 3f * sin, 3f * cos, 0f),
            Breath = new(5f + 5f * sin, 0.1f, 0f)
        };
    });

    /// <summary>Clip in which the rat breathes in more and more deeply for 1.2 seconds (36 frames).</summary>
    public AnimationClip WindUp(int direction)
    {
        var filled = Out with
        {
            Hips = new(0f, 0.12f, -0.08f), HipsTurn = new(-16f, 0f, 0f), Back = new(-26f, 0f, 0f), Head = new(-34f, 0f, 0f),
            Breath = new(30f, 1f, 0f), LeftPaw = new(-0.36f, 0.03f, 0.26f), RightPaw = new(0.36f, 0.03f, 0.26f)
        };
        // The air in the chest goes 0.5, 0.35, 0.8, 0.7, 1: two breaths are partly let out before
        // the third fills it. The last key is close to the first of Sneeze, which follows with a
        // blend of only 0.03.
        var score = new Score<RatPose>()
            .At(0f, Out)
            .At(0.26f, Out with
            {
                Hips = new(0f, 0.07f, -0.04f), Back = new(-6f, 0f, 0f), Head = new(-26f, 0f, 0f), Breath = new(20f, 0.5f, 0f)
            })
            .At(0.40f, Out with
            {
                Hips = new(0f, 0.04f, -0.02f), Back = new(4f, 0f, 0f), Head = new(-18f, 0f, 0f), Breath = new(8f, 0.35f, 0f)
            })
            .At(0.72f, filled with { Hips = new(0f, 0.10f, -0.06f), Back = new(-18f, 0f, 0f), Breath = new(26f, 0.8f, 0f) })
            .At(0.84f, filled with { Hips = new(0f, 0.08f, -0.05f), Back = new(-14f, 0f, 0f), Breath = new(12f, 0.7f, 0f) })
            .At(1.12f, filled)
            .At(1.2f, filled with { Breath = new(34f, 1f, 0f), Head = new(-38f, 0f, 0f) });
        return Turning(direction switch { 0 => "WindUp", < 0 => "WindUpLeft", _ => "WindUpRight" }, 1.2f, false, direction, score.Read);
    }

    /// <summary>Clip in which the rat sneezes and throws its head forwards.</summary>
    public AnimationClip Sneeze() => Play("Sneeze", 0.8f, new Score<RatPose>()
        .At(0f, Out with
        {
            Hips = new(0f, 0.12f, -0.08f), HipsTurn = new(-16f, 0f, 0f), Back = new(-26f, 0f, 0f), Head = new(-36f, 0f, 0f),
            Breath = new(30f, 1f, 0f)
        })
        .At(0.09f, Out with
        {
            Hips = new(0f, 0.13f, -0.09f), HipsTurn = new(-18f, 0f, 0f), Back = new(-32f, 0f, 0f), Head = new(-42f, 0f, 0f),
            Breath = new(4f, 1f, 0f)
        })
        .At(0.18f, Out with
        {
            Hips = new(0f, -0.02f, 0.08f), HipsTurn = new(26f, 0f, 0f), Back = new(46f, 0f, 0f), Head = new(-18f, 0f, 0f),
            Breath = new(42f, 0f, 0f)
        })
        .At(0.30f, Out with
        {
            Hips = new(0f, -0.06f, 0.06f), HipsTurn = new(24f, 0f, 0f), Back = new(50f, 0f, 0f), Head = new(10f, 0f, 0f),
            Breath = new(24f, 0f, 0f)
        })
        .At(0.46f, Out with { Hips = new(0f, 0f, 0.02f), Back = new(26f, 10f, 6f), Head = new(8f, 16f, 8f) })
        .At(0.56f, Out with { Back = new(20f, -8f, -6f), Head = new(4f, -16f, -8f) })
        .At(0.66f, Out with { Back = new(16f, 5f, 3f), Head = new(-6f, 8f, 4f) })
        .At(0.8f, Out)).Call(0.15f, Tell, text: "Sneeze");

    /// <summary>Clip in which the rat digs with both paws while the hole grows.</summary>
    public AnimationClip Dig() => film.Film("BeginDigging", 0.7f, false, null, time =>
    {
        // Fades the digging in over 0.12 seconds and out over the last 0.08: 0.5 at 0.06 seconds,
        // 1 from 0.12 to 0.62, 0 at both ends. At 0, the pose below equals Out, from which Dive
        // starts.
        var fade = Math.Clamp(MathF.Min(time / 0.12f, (0.7f - time) / 0.08f), 0f, 1f);
        // 40 radians a second give about 4.5 strokes in 0.7 seconds. The paws use sin and cos with
        // opposite signs, so they are half a stroke apart.
        var (sin, cos) = MathF.SinCos(time * 40f);
        rig.Show(Out with
        {
            Hips = new(0.012f * sin * fade, -0.04f * fade, 0f), HipsTurn = new(8f + 12f * fade, 3f * sin * fade, 0f),
            Back = new(14f + 22f * fade, 5f * sin * fade, 0f), Head = new(-14f + 26f * fade, 0f, 0f),
            LeftPaw = Out.LeftPaw + new Vector3(0.10f, 0.10f + 0.10f * cos, -0.04f + 0.13f * sin) * fade,
            RightPaw = Out.RightPaw + new Vector3(-0.10f, 0.10f - 0.10f * cos, -0.04f - 0.13f * sin) * fade,
        });
    });

    /// <summary>Clip in which the rat leaps up, turns over and dives into the ground nose first.</summary>
    public AnimationClip Dive()
    {
        // Pose for the time off the ground: the paws are 0.52 above the chest and move with it, so
        // they lead the way down when the rat is upside down.
        var over = Below with
        {
            Held = new(1f, 1f, 0f), LeftPaw = new(-0.10f, 0.98f, 0.16f), RightPaw = new(0.10f, 0.98f, 0.16f), Head = new(-10f, 0f, 0f),
            Back = new(20f, 0f, 0f)
        };
        // The hips rise to 1.10 at 0.42 seconds and turn over to 180 degrees. The call at 0.45
        // comes just after the top of the leap.
        return Play("Burrowing", 0.9f, new Score<RatPose>()
            .At(0f, Out)
            .At(0.12f, Out with { Hips = new(0f, -0.16f, -0.02f), Back = new(30f, 0f, 0f), Head = new(-26f, 0f, 0f) })
            .At(0.30f, over with
            {
                Hips = new(0f, 0.78f, -0.10f), HipsTurn = new(30f, 0f, 0f), Back = new(34f, 0f, 0f), Head = new(20f, 0f, 0f)
            })
            .At(0.42f, over with { Hips = new(0f, 1.10f, 0f), HipsTurn = new(120f, 0f, 0f), Back = new(40f, 0f, 0f) })
            .At(0.54f, over with { Hips = new(0f, 0.72f, 0f), HipsTurn = new(172f, 0f, 0f), Back = new(6f, 0f, 0f) })
            .At(0.78f, over with { Hips = new(0f, -0.9f, 0f), HipsTurn = new(180f, 60f, 0f), Back = default })
            .At(0.9f, over with { Hips = new(0f, -1.5f, 0f), HipsTurn = new(180f, 90f, 0f), Back = default }))
            .Call(0.45f, Tell, text: "Jump");
    }

    /// <summary>Clip in which the rat collapses over the rim of its hole.</summary>
    public AnimationClip Die() => Play("Dead", 0.9f, new Score<RatPose>()
        .At(0f, Out)
        .At(0.10f, Out with
        {
            Hips = new(0f, 0.10f, -0.10f), HipsTurn = new(-14f, 0f, 0f), Back = new(-30f, 12f, 0f), Head = new(-44f, 0f, 10f),
            Breath = new(36f, 0f, 0f), LeftPaw = new(-0.50f, 0.50f, 0.20f), RightPaw = new(0.50f, 0.55f, 0.20f)
        })
        .At(0.42f, Out with
        {
            Hips = new(0f, -0.10f, 0.10f), HipsTurn = new(44f, 0f, 0f), Back = new(54f, 0f, 6f), Head = new(18f, 10f, 10f),
            LeftPaw = new(-0.40f, 0.03f, 0.62f), RightPaw = new(0.36f, 0.03f, 0.66f)
        })
        .At(0.54f, Out with
        {
            Hips = new(0f, -0.08f, 0.10f), HipsTurn = new(40f, 0f, 0f), Back = new(50f, 0f, 6f), Head = new(10f, 12f, 12f),
            LeftPaw = new(-0.40f, 0.03f, 0.62f), RightPaw = new(0.36f, 0.03f, 0.66f)
        })
        .At(0.9f, Out with { Hips = new(0f, -0.16f, 0.10f), HipsTurn = new(46f, 0f, 0f), Back = new(50f, 0f, 8f), Head = new(20f, 14f, 14f),
            LeftPaw = new(-0.42f, 0.03f, 0.62f), RightPaw = new(0.36f, 0.03f, 0.68f) }));

    /// <summary>
    /// Films a score without looping or turning. In all its uses, length equals the time of the
    /// last key, so change both together.
    /// </summary>
    private AnimationClip Play(string name, float length, Score<RatPose> score) =>
        film.Film(name, length, false, null, time => rig.Show(score.Read(time)));

    /// <summary>
    /// Films a pose function and, unless direction is 0, adds a turn: the clip turns the root,
    /// while the paws step so that they do not slide. The paws must rest on the ground (Held.x is
    /// 0) for this.
    /// </summary>
    private AnimationClip Turning(string name, float length, bool loops, int direction, Func<float, RatPose> pose)
    {
        var clip = film.Film(name, length, loops, null, time =>
        {
            var at = pose(time);
            if (direction != 0)
            {
                at.HipsTurn += new Vector3(0f, 9f * direction, -7f * direction);
                at.Head += new Vector3(0f, 16f * direction, 0f);
                (at.LeftPaw, at.RightPaw) = (Plant(at.LeftPaw, time, direction, 0f), Plant(at.RightPaw, time, direction, 0.5f));
            }

            rig.Show(at);
        });
        // The rate is 106 degrees a second for any length, and the steps in Plant are matched to
        // it: Aim turns by 53 degrees, WindUp by 53 * 1.2 / 0.5 = 127.2.
        if (direction != 0) clip.root.heading = Curve.Linear(0f, 0f, length, TurnAngle * direction * length / TurnLength);
        return clip;
    }

    // A planted paw moves with the ground while the rat turns. Then it is lifted and placed ahead of the turn.
    private static Vector3 Plant(Vector3 paw, float time, int direction, float phase)
    {
        const float onGround = 0.6f;
        // Place within the current step, from 0 up to 1: 0.4 seconds with a phase of 0.5 give 1.3,
        // which becomes 0.3. With phases half a step apart, the two paws are never in the air
        // together.
        var round = time / TurnLength + phase;
        round -= MathF.Floor(round);
        // While on the ground, the paw must turn back by as much as the root turns forwards, here
        // 53 * 0.6 = 31.8 degrees.
        var sweep = TurnAngle * onGround;
        var off = (round - onGround) / (1f - onGround);
        // On the ground, the angle goes evenly from 15.9 to -15.9 degrees. In the air, a smooth
        // curve brings it back. Both formulas give -15.9 at the moment of lifting, so the paw does
        // not jump.
        var angle = round < onGround ? sweep * (0.5f - round / onGround) : sweep * (off * off * (3f - 2f * off) - 0.5f);
        return Quaternion.AngleAxis(angle * direction, Vector3.Up) * paw +
            (off > 0f ? new Vector3(0f, 0.14f * MathF.Sin(off * MathF.PI), 0f) : default);
    }
}
