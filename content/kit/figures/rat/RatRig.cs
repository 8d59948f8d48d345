/*
 * Defines the rat's bones and turns a RatPose into their positions and rotations. The constructor
 * adds the bones first, because the bone numbers and the loose chains for tail and ears are then
 * looked up by name. Show sets the spine first and the limbs afterwards, because the limbs are
 * placed from the finished hips and chest.
 */
using Engine;

namespace Vimbrel.Content;

/// <summary>The rat's skeleton. Converts a pose into bone rotations.</summary>
internal sealed class RatRig
{
    /// <summary>
    /// Height of the hips above the ground at rest. Show subtracts it, so that a pose can give the
    /// hips relative to the ground: 0.02 shifts them by -0.34.
    /// </summary>
    private const float Rise = 0.36f;

    private readonly int hips, chest;
    private readonly (int Arm, int Forearm, int Paw, int Thigh, int Shin, int Foot, float Out)[] sides;

    public RatRig()
    {
        Puppet.Bone("Hips", "", 0f, Rise, 0f).Bone("Belly", "Hips", 0f, 0.22f, 0.01f).Bone("Chest", "Belly", 0f, 0.24f, 0.01f)
            .Bone("Neck", "Chest", 0f, 0.19f, 0.03f)
            .Bone("Head", "Neck", 0f, 0.08f, 0.05f).Bone("Jaw", "Head", 0f, -0.03f, 0.04f).Bone("Tail1", "Hips", 0f, -0.02f, -0.17f);
        for (var i = 2; i <= 6; i++) Puppet.Bone($"Tail{i}", $"Tail{i - 1}", 0f, -0.02f, -0.17f);
        sides = new (int, int, int, int, int, int, float)[2];
        for (var i = 0; i < 2; i++)
        {
            var (name, out_) = i == 0 ? ("Left", -1f) : ("Right", 1f);
            Puppet.Bone(name + "Arm", "Chest", 0.19f * out_, 0.07f, 0.03f).Bone(name + "Forearm", name + "Arm", 0.03f * out_, -0.24f, 0f)
                .Bone(name + "Paw", name + "Forearm", 0f, -0.25f, 0.02f)
                .Bone(name + "Thigh", "Hips", 0.12f * out_, -0.04f, 0f).Bone(name + "Shin", name + "Thigh", 0.02f * out_, -0.17f, 0.03f)
                .Bone(name + "Foot", name + "Shin", 0f, -0.17f, -0.03f)
                .Bone(name + "Ear", "Head", 0.10f * out_, 0.10f, -0.03f).Bone(name + "EarTip", name + "Ear", 0.08f * out_, 0.12f, -0.02f);
            sides[i] = (Puppet[name + "Arm"], Puppet[name + "Forearm"], Puppet[name + "Paw"], Puppet[name + "Thigh"], Puppet[name + "Shin"],
                Puppet[name + "Foot"], out_);
        }

        (hips, chest) = (Puppet["Hips"], Puppet["Chest"]);
        // The same step as between the tail bones. The sixth piece reaches beyond Tail6, which has
        // no bone after it.
        var piece = new Vector3(0f, -0.02f, -0.17f);
        Loose =
        [
            new LooseBones(Puppet, new Streamer(piece, piece, piece, piece, piece, piece) { Stiffness = 70f, Straightness = 160f,
                Weight = 3f, Air = 0.006f, Flutter = 5f }, "Tail1", "Tail2", "Tail3", "Tail4", "Tail5", "Tail6"),
            Ear("Left", -1f), Ear("Right", 1f),
        ];

        LooseBones Ear(string side, float out_) =>
            new(Puppet, new Streamer(new Vector3(0.08f * out_, 0.12f, -0.02f), new Vector3(0.07f * out_, 0.11f, -0.02f)) { Bend = 30f,
                Stiffness = 520f, Weight = 2f, Air = 0.0006f }, side + "Ear", side + "EarTip");
    }

    public Puppet Puppet { get; } = new();
    public LooseBones[] Loose { get; }

    public void Show(in RatPose pose)
    {
        Puppet.Shift("Hips", pose.Hips - new Vector3(0f, Rise, 0f));
        Puppet.Turn("Hips", pose.HipsTurn);
        // Belly and chest share the bend, as neck and head do below: a back of 50 degrees gives 20
        // and 30.
        Puppet.Turn("Belly", pose.Back * 0.4f);
        Puppet.Turn("Chest", pose.Back * 0.6f);
        Puppet.Turn("Neck", pose.Head * 0.4f);
        Puppet.Turn("Head", pose.Head * 0.6f);
        Puppet.Turn("Jaw", new Vector3(pose.Breath.x, 0f, 0f));
        // The neck rises when the chest is full of air.
        Puppet.Shift("Neck", new Vector3(0f, 0.05f, 0.02f) * pose.Breath.y);

        Quaternion seat = Puppet.Rotation(hips), breast = Puppet.Rotation(chest);
        foreach (var side in sides)
        {
            var paw = side.Out < 0f ? pose.LeftPaw : pose.RightPaw;
            // 0.46 is the height of the chest above the hips at rest (0.22 + 0.24), so a held paw
            // is given as if the hips were at height 0.
            var held = Puppet.Place(chest) + breast * (paw - new Vector3(0f, 0.46f, 0f));
            Puppet.Reach(side.Arm, side.Forearm, side.Paw, Vector3.Lerp(paw, held, pose.Held.x),
                breast * new Vector3(side.Out, 0.15f, -0.6f), new Vector3(side.Out * 0.2f, 0f, -1f));
            Puppet.Face(side.Paw, Quaternion.Slerp(Quaternion.Identity, breast, pose.Held.x));
            // With Held.y at 1, the foot is about 0.344 from the thigh joint, just within the
            // leg's length of 0.346. Shorter leg bones need a smaller stretch here.
            var foot = Puppet.Place(hips) + seat * new Vector3(0.15f * side.Out, -0.10f - 0.28f * pose.Held.y, 0.10f - 0.14f * pose.Held.y);
            Puppet.Reach(side.Thigh, side.Shin, side.Foot, foot, seat * new Vector3(0.5f * side.Out, 0f, 1f), Vector3.Forward);
        }
    }
}
