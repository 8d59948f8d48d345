using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The hero's skeleton. Converts a pose into bone rotations.</summary>
internal sealed class HeroRig
{
    public const float HipHeight = 0.62f, Ankle = 0.07f, ArmLength = 0.37f;

    /// <summary>Name of a bone on the ground in front of the moving hero, which the camera follows. No vertex is attached to it.</summary>
    public const string Ahead = "Ahead";

    private readonly int hips, chest, head;
    private readonly Side left, right;

    public HeroRig()
    {
        Puppet.Bone("Hips", "", 0f, HipHeight, 0f)
            .Bone("Spine", "Hips", 0f, 0.10f, 0f)
            .Bone("Chest", "Spine", 0f, 0.12f, 0f)
            .Bone("Neck", "Chest", 0f, 0.20f, 0.01f)
            .Bone("Head", "Neck", 0f, 0.05f, 0f)
            .Bone("HatTip", "Head", 0f, 0.46f, -0.03f);
        foreach (var (name, out_) in ((string, float)[])[("Left", -1f), ("Right", 1f)])
        {
            Puppet.Bone(name + "Shoulder", "Chest", 0.175f * out_, 0.15f, 0f)
                .Bone(name + "Arm", "Chest", 0.215f * out_, 0.13f, 0f)
                .Bone(name + "Forearm", name + "Arm", 0f, -0.19f, 0f)
                .Bone(name + "Hand", name + "Forearm", 0f, -0.18f, 0f)
                .Bone(name + "Thigh", "Hips", 0.105f * out_, -0.03f, 0f)
                .Bone(name + "Shin", name + "Thigh", 0f, -0.26f, 0f)
                .Bone(name + "Foot", name + "Shin", 0f, -0.26f, 0f)
                .Bone(name + "Skirt", "Hips", 0.15f * out_, 0.02f, 0f)
                .Bone(name + "Scarf1", "Chest", 0.07f * out_, 0.16f, -0.14f);
            for (var i = 2; i <= 5; i++) Puppet.Bone($"{name}Scarf{i}", $"{name}Scarf{i - 1}", 0.01f * out_, -0.09f, -0.11f);
        }

        Puppet.Bone("FrontSkirt", "Hips", 0f, 0.02f, 0.115f).Bone("BackSkirt", "Hips", 0f, 0.02f, -0.115f);
        Puppet.Bone(Ahead, "", 0f, 0f, 0f);
        hips = Puppet["Hips"];
        chest = Puppet["Chest"];
        head = Puppet["Head"];
        (left, right) = (new Side(Puppet, "Left", -1f), new Side(Puppet, "Right", 1f));

        // The ends of the scarf are missing here, because <c>Scarf</c> simulates them at run time.
        Loose =
        [
            Flap("FrontSkirt", 0f, 0.05f), Flap("BackSkirt", 0f, -0.05f), Flap("LeftSkirt", -0.05f, 0f), Flap("RightSkirt", 0.05f, 0f),
            new LooseBones(Puppet, new Streamer(new Vector3(0f, 0.13f, 0f)) { Bend = 8f, Stiffness = 2600f, Weight = 3f, Air = 0.0001f },
                "HatTip"),
        ];

        LooseBones Flap(string name, float right, float ahead) =>
            new(Puppet, new Streamer(new Vector3(right, -0.22f, ahead)) { Bend = 42f, Stiffness = 260f, Weight = 4f, Air = 0.0008f }, name);
    }

    public Puppet Puppet { get; } = new();
    public LooseBones[] Loose { get; }

    /// <param name="pose">The pose to show. Its foot positions are relative to the figure's position at the start of the clip.</param>
    /// <param name="away">Vector by which the figure has moved since the start of the clip.</param>
    public void Show(in HeroPose pose, Vector3 away)
    {
        Puppet.Shift("Hips", pose.Hips);
        Puppet.Turn("Hips", pose.HipsTurn);
        Puppet.Turn("Spine", pose.Chest * 0.45f);
        Puppet.Turn("Chest", pose.Chest * 0.55f);
        var look = Quaternion.Euler(pose.Look);
        look = Quaternion.Slerp(look, Puppet.Rotation(chest) * look, pose.Tuck.x);
        Puppet.Turn(Puppet["Neck"], Quaternion.Slerp(Quaternion.Identity, Quaternion.Inverse(Puppet.Rotation(chest)) * look, 0.35f));
        Puppet.Face(head, look);

        left.Stand(pose.LeftFoot - away, pose.LeftSole, pose.Tuck.x, hips);
        right.Stand(pose.RightFoot - away, pose.RightSole, pose.Tuck.x, hips);
        left.Stretch(pose.LeftArm, chest);
        right.Stretch(pose.RightArm, chest);
        right.Point(pose.Blade, chest);
    }

    /// <summary>The bones of the arm and the leg on one side of the body.</summary>
    private sealed class Side(Puppet puppet, string name, float out_)
    {
        private readonly int shoulder = puppet[name + "Shoulder"], arm = puppet[name + "Arm"], forearm = puppet[name + "Forearm"],
            hand = puppet[name + "Hand"];
        private readonly int thigh = puppet[name + "Thigh"], shin = puppet[name + "Shin"], foot = puppet[name + "Foot"];

        public void Stand(Vector3 at, Vector3 sole, float tuck, int hips)
        {
            var heading = Quaternion.Euler(0f, sole.y * out_, 0f);
            var turn = heading * Quaternion.Euler(sole.x, 0f, 0f);
            // The foot rolls over its ball if the heel is up, otherwise over its heel.
            var pivot = sole.x > 0f ? 0.085f : -0.05f;
            var ankle = at + heading * new Vector3(0f, 0f, pivot) + turn * new Vector3(0f, HeroRig.Ankle, -pivot);
            var knee = heading * new Vector3(0.12f * out_, 0f, 1f);
            if (tuck > 0f)
            {
                var body = puppet.Rotation(hips);
                var held = puppet.Place(hips) + body * (ankle - new Vector3(0f, HipHeight, 0f));
                ankle = Vector3.Lerp(ankle, held, tuck);
                turn = Quaternion.Slerp(turn, body * turn, tuck);
                knee = Vector3.Lerp(knee, body * knee, tuck);
            }

            puppet.Reach(thigh, shin, foot, ankle, knee, Vector3.Forward);
            puppet.Face(foot, turn);
        }

        public void Stretch(Vector3 way, int chest)
        {
            var body = puppet.Rotation(chest);
            var target = puppet.Place(arm) + body * (Direction(way) * (way.z * ArmLength));
            // Elbows point outwards and back, and down when the hand is raised.
            puppet.Reach(arm, forearm, hand, target, body * new Vector3(0.75f * out_, -0.45f, -0.7f), Vector3.Back);
            puppet.Turn(shoulder, Quaternion.Slerp(Quaternion.Identity, puppet.Local(arm).Turn, 0.4f));
        }

        public void Point(Vector3 way, int chest)
        {
            var held = puppet.Rotation(forearm);
            puppet.Face(hand, Quaternion.FromTo(held * Vector3.Forward, puppet.Rotation(chest) * Direction(way)) * held);
        }

        private Vector3 Direction(Vector3 way)
        {
            var (side, rest) = MathF.SinCos(way.x * (MathF.PI / 180f));
            var (ahead, down) = MathF.SinCos(way.y * (MathF.PI / 180f));
            return new Vector3(side * out_, -rest * down, rest * ahead);
        }
    }
}
