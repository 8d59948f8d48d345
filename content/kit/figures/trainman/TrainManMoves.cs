using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The wind-up man's animation clips: walking, standing, carrying and leaning. The game moves him along a path; his steps fit 3 metres per
/// second.
/// </summary>
internal sealed class TrainManMoves(TrainManRig rig)
{
    private const float Pace = 3f, Round = 1.2f, Lift = 0.34f;

    /// <summary>Rotation of the hat while the man stands: on the back of his head, so that his face is visible from above.</summary>
    private static readonly Vector3 Back = new(-30f, 0f, 0f);

    private readonly ClipMaker film = new(rig.Puppet);

    private static TrainManPose Upright => new()
    {
        Stand = new(0f, 1f, 0f), Hat = Back, LeftArm = new(0f, 14f, 0f), RightArm = new(0f, 14f, 0f)
    };

    private static TrainManPose Carrying => Upright with
    {
        Hat = default, Stand = new(0f, 0.86f, 0f), LeftArm = new(-150f, 20f, 0f), RightArm = new(-150f, 20f, 0f)
    };

    private static TrainManPose Leaning => Upright with
    {
        Turn = new(34f, 0f, 0f), Stand = new(0f, 0.9f, 0f), Hat = new(-44f, 0f, 0f), LeftArm = new(70f, 6f, 0f), RightArm = new(70f, 6f, 0f)
    };

    /// <summary>Clip in which the man is folded up under his hat, so that he serves as a bridge.</summary>
    public AnimationClip Folded() => film.Film("Folded", 1f, true, null, _ => rig.Show(new TrainManPose()));

    public AnimationClip Stand(float locomotion) => Loop($"Stand{locomotion:0}", 2.4f, round => Breathe(Of(locomotion), round));

    /// <param name="locomotion">Posture: -1 leans forwards, 0 is upright, 1 carries something.</param>
    /// <param name="direction">1 for forwards, -1 for backwards.</param>
    public AnimationClip Walk(float locomotion, int direction)
    {
        var clip = Loop($"Walk{locomotion:0}{(direction < 0 ? "Back" : "")}", Round, round =>
        {
            var pose = Of(locomotion);
            var turned = direction < 0 ? 1f - round : round;
            (pose.LeftFoot, pose.RightFoot) = (Step(turned), Step(turned + 0.5f));
            var (sin, cos) = MathF.SinCos(round * MathF.Tau);
            pose.Stand += new Vector3(0.12f * sin, 0.05f * MathF.Cos(round * 2f * MathF.Tau), 0f);
            pose.Turn += new Vector3(0f, 8f * cos, 5f * sin);
            if (locomotion == 0f) (pose.LeftArm, pose.RightArm) = (new Vector3(34f * cos, 16f, 0f), new Vector3(-34f * cos, 16f, 0f));
            return pose;
        });
        return clip.Call(Round * 0.02f, "StepHandler", 0).Call(Round * 0.52f, "StepHandler", 1);
    }

    /// <summary>Clip in which the man unfolds pleat by pleat and stands up.</summary>
    public AnimationClip StandUp() => Play("StandUp", 1.6f, new Score<TrainManPose>()
        .At(0f, default).At(0.3f, new TrainManPose { Stand = new(0f, 0.1f, 0f), Hat = new(0f, 0f, 8f) })
        .At(0.55f, new TrainManPose { Stand = new(0f, 0.08f, 0f), Hat = new(0f, 0f, -8f) })
        .At(1.2f, Upright with { Stand = new(0f, 1.1f, 0f), Hat = default }).At(1.6f, Upright));

    public AnimationClip SitDown() => Play("SitDown", 1.1f, new Score<TrainManPose>()
        .At(0f, Upright).At(0.3f, Upright with { Stand = new(0f, 1.06f, 0f), Hat = default })
        .At(0.85f, new TrainManPose { Stand = new(0f, -0.02f, 0f) }).At(1.1f, default));

    public AnimationClip PickUp() => Play("PickUp", 1.5f, new Score<TrainManPose>()
        .At(0f, Upright)
        .At(0.6f, Upright with { Stand = new(0f, 0.3f, 0f), Hat = default, LeftArm = new(80f, 0f, 0f), RightArm = new(80f, 0f, 0f) })
        .At(1.1f, Carrying with { Stand = new(0f, 0.94f, 0f) }).At(1.5f, Carrying));

    public AnimationClip PutDown() => Play("PutDown", 1.5f, new Score<TrainManPose>()
        .At(0f, Carrying)
        .At(0.7f, Upright with { Stand = new(0f, 0.3f, 0f), Hat = default, LeftArm = new(80f, 0f, 0f), RightArm = new(80f, 0f, 0f) })
        .At(1.5f, Upright));

    /// <summary>Clip in which the sleeping man stirs, because he hears a bell ring in the distance.</summary>
    public AnimationClip Stir() => Play("Stir", 1.1f, new Score<TrainManPose>()
        .At(0f, default).At(0.2f, new TrainManPose { Stand = new(0f, 0.09f, 0f), Hat = new(0f, 0f, 7f) })
        .At(0.5f, new TrainManPose { Stand = new(0f, 0.05f, 0f), Hat = new(0f, 0f, -6f) })
        .At(0.8f, new TrainManPose { Stand = new(0f, 0.02f, 0f), Hat = new(0f, 0f, 2f) }).At(1.1f, default));

    /// <summary>
    /// Clip in which the man stands up, feels for the key in his hat, looks towards the gate, then at the hero, and sits down for the last
    /// time.
    /// </summary>
    public AnimationClip Farewell()
    {
        TrainManPose key = Upright with { Turn = new(0f, 90f, 0f), Hat = new(-34f, 0f, 10f), RightArm = new(168f, 8f, 0f) },
            gate = Upright with { Turn = new(0f, 168f, 0f), Hat = new(-36f, 0f, 0f), LeftArm = new(20f, 14f, 0f) },
            friend = Upright with { Turn = new(22f, 90f, 0f), Hat = new(-40f, 0f, 0f) };
        return Play("Farewell", 10f, new Score<TrainManPose>().At(0f, default)
            .At(0.4f, new TrainManPose { Stand = new(0f, 0.1f, 0f), Hat = new(0f, 0f, 8f) }).At(1.4f, Upright).At(2.2f, key)
            .At(2.7f, key with { Hat = new(-34f, 0f, -6f) }).At(3.4f, key).At(4.2f, gate).At(5.6f, gate).At(6.4f, friend)
            .At(7.1f, friend with { Turn = new(34f, 90f, 0f) }).At(8.2f, friend).At(8.8f, Upright with { Hat = default })
            .At(9.6f, new TrainManPose { Stand = new(0f, -0.02f, 0f) }).At(10f, default));
    }

    /// <summary>
    /// Clip in which the man rises halfway, looks at the hero on his right, bows so that the keyhole in his hat is visible, and moves the
    /// hat to and fro.
    /// </summary>
    public AnimationClip Point()
    {
        TrainManPose looks = new() { Stand = new(0f, 0.62f, 0f), Turn = new(20f, 90f, 0f), Hat = new(-42f, 0f, 0f) },
            bows = new() { Stand = new(0f, 0.5f, 0f), Turn = new(24f, 90f, 0f), Hat = new(20f, 0f, 0f), RightArm = new(150f, 0f, 0f) };
        return Play("Point", 4f, new Score<TrainManPose>().At(0f, default).At(0.7f, looks).At(1.2f, looks).At(1.6f, bows)
            .At(1.9f, bows with { Hat = new(20f, 0f, 12f) }).At(2.2f, bows with { Hat = new(20f, 0f, -12f) })
            .At(2.5f, bows with { Hat = new(20f, 0f, 12f) }).At(2.8f, bows).At(3.3f, bows).At(4f, default));
    }

    /// <summary>Clip in which the man shrugs, because the path ahead is blocked.</summary>
    public AnimationClip Shrug() => Play("Shrug", 1.4f, new Score<TrainManPose>()
        .At(0f, default).At(0.35f, new TrainManPose { Stand = new(0f, 0.45f, 0f), Hat = new(-20f, 0f, 0f) }).At(0.6f, new TrainManPose
        {
            Stand = new(0f, 0.5f, 0f), Hat = new(-20f, 0f, 14f), LeftArm = new(30f, 70f, 0f), RightArm = new(30f, 70f, 0f)
        })
        .At(0.9f, new TrainManPose { Stand = new(0f, 0.48f, 0f), Hat = new(-20f, 0f, -14f), LeftArm = new(30f, 60f, 0f),
            RightArm = new(30f, 60f, 0f) }).At(1.4f, default));

    private static TrainManPose Of(float locomotion) => locomotion > 0f ? Carrying : locomotion < 0f ? Leaning : Upright;

    private static TrainManPose Breathe(TrainManPose pose, float round)
    {
        pose.Stand += new Vector3(0f, 0.025f * MathF.Sin(round * MathF.Tau), 0f);
        return pose;
    }

    /// <summary>
    /// Returns the position of a foot: on the ground and moving back for half of the cycle, in the air for the other half.
    /// </summary>
    private static Vector3 Step(float round)
    {
        const float reach = Pace * Round / 4f;
        round -= MathF.Floor(round);
        if (round < 0.5f) return new Vector3(0f, 0f, reach * (1f - 4f * round));
        var air = (round - 0.5f) * 2f;
        return new Vector3(0f, Lift * MathF.Sin(air * MathF.PI), reach * (2f * air * air * (3f - 2f * air) - 1f));
    }

    private AnimationClip Loop(string name, float length, Func<float, TrainManPose> pose) =>
        film.Film(name, length, true, null, time => rig.Show(pose(time / length)));
    private AnimationClip Play(string name, float length, Score<TrainManPose> score) =>
        film.Film(name, length, false, null, time => rig.Show(score.Read(time)));
}
