using Engine;

namespace Vimbrel.Content;

/// <summary>The boss's skeleton. Converts a pose into bone rotations.</summary>
internal sealed class BossRig
{
    private const float Seat = 0.62f;

    private readonly int hips, chest;
    private readonly (int Arm, int Forearm, int Hand, int Thigh, int Shin, int Foot, float Out)[] sides;

    public BossRig()
    {
        Puppet.Bone("Hips", "", 0f, Seat, 0f).Bone("Chest", "Hips", 0f, 0.50f, 0.04f).Bone("Head", "Chest", 0f, 0.46f, 0.10f)
            .Bone("Jaw", "Head", 0f, 0.02f, -0.22f).Bone("Throat", "Jaw", 0f, -0.12f, 0.42f);
        sides = new (int, int, int, int, int, int, float)[2];
        for (var i = 0; i < 2; i++)
        {
            var (name, out_) = i == 0 ? ("Left", -1f) : ("Right", 1f);
            Puppet.Bone(name + "Arm", "Chest", 0.74f * out_, 0.10f, 0.10f).Bone(name + "Forearm", name + "Arm", 0.22f * out_, -0.40f, 0.02f)
                .Bone(name + "Hand", name + "Forearm", 0f, -0.42f, 0.16f)
                .Bone(name + "Thigh", "Hips", 0.52f * out_, -0.14f, 0.10f).Bone(name + "Shin", name + "Thigh", 0.48f * out_, 0.16f, 0.18f)
                .Bone(name + "Foot", name + "Shin", 0.02f * out_, -0.58f, 0.06f)
                .Bone(name + "Eye", "Head", 0.36f * out_, 0.34f, 0.06f);
            sides[i] = (Puppet[name + "Arm"], Puppet[name + "Forearm"], Puppet[name + "Hand"], Puppet[name + "Thigh"],
                Puppet[name + "Shin"], Puppet[name + "Foot"], out_);
        }

        (hips, chest) = (Puppet["Hips"], Puppet["Chest"]);
    }

    public Puppet Puppet { get; } = new();

    public void Show(in BossPose pose)
    {
        Puppet.Shift("Hips", pose.Hips);
        Puppet.Turn("Hips", pose.HipsTurn);
        Puppet.Turn("Chest", pose.Chest);
        Puppet.Turn("Head", pose.Head);
        Puppet.Turn("Jaw", new Vector3(pose.Mouth.x, 0f, 0f));
        Puppet.Shift("Throat", new Vector3(0f, -0.05f, 0.10f) * pose.Mouth.y);
        // The eyes sink when the mouth opens wide, as a toad's do.
        var sunk = new Vector3(0f, -0.0022f * pose.Mouth.x, 0f);
        Puppet.Shift("LeftEye", sunk);
        Puppet.Shift("RightEye", sunk);

        Quaternion seat = Puppet.Rotation(hips), breast = Puppet.Rotation(chest);
        foreach (var side in sides)
        {
            Vector3 hand = side.Out < 0f ? pose.LeftHand : pose.RightHand, foot = side.Out < 0f ? pose.LeftFoot : pose.RightFoot;
            Puppet.Reach(side.Arm, side.Forearm, side.Hand, Puppet.Place(chest) + breast * (hand with { x = hand.x * side.Out }),
                breast * new Vector3(side.Out, 0f, -0.5f), new Vector3(side.Out, 0f, -0.4f));
            foot.x *= side.Out;
            foot.y += 0.06f;
            var held = Puppet.Place(hips) + seat * (foot - new Vector3(0f, Seat, 0f));
            Puppet.Reach(side.Thigh, side.Shin, side.Foot, Vector3.Lerp(foot, held, pose.Held.x), seat * new Vector3(side.Out, 0.9f, 0.35f),
                new Vector3(side.Out, 0.9f, 0.35f));
            Puppet.Face(side.Foot, Quaternion.Slerp(Quaternion.AngleAxis(24f * side.Out, Vector3.Up), seat, pose.Held.x));
        }
    }
}
