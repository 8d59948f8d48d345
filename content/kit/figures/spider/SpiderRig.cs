/*
 * Creates the spider's bones and poses them. The constructor adds the bones to Puppet before it
 * looks up their indices and rest positions; Show then applies a SpiderPose, body first and legs
 * last, because the feet are placed relative to the turned body.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The spider's skeleton: a body of three parts and eight legs.</summary>
internal sealed class SpiderRig
{
    public const float Height = 0.34f;

    // Angles of the legs in degrees from the forward direction, from the front legs to the hind legs.
    private static readonly float[] Angles = [32f, 68f, 108f, 146f];

    /// <summary>
    /// Even indices are left legs and odd ones right; index / 2 is the pair, from front to hind.
    /// NameOf and the step callback use the same numbering, so leg 5 is "Right…3".
    /// </summary>
    private readonly Leg[] legs = new Leg[8];
    private readonly int body;

    public SpiderRig()
    {
        Puppet.Bone("Body", "", 0f, Height, 0f).Bone("Head", "Body", 0f, 0.01f, 0.17f).Bone("Tail", "Body", 0f, 0.03f, -0.13f)
            .Bone("TailTip", "Tail", 0f, 0.06f, -0.30f)
            .Bone("Thread", "Body", 0f, 0.05f, 0f).Bone("ThreadEnd", "Thread", 0f, 0.02f, 0f);
        for (var i = 0; i < 8; i++)
        {
            var side = i % 2 == 0 ? -1f : 1f;
            var (sin, cos) = MathF.SinCos(Angles[i / 2] * (MathF.PI / 180f));
            var out_ = new Vector3(sin * side, 0f, cos);
            var (hip, knee, foot) = (NameOf(i, "Hip"), NameOf(i, "Knee"), NameOf(i, "Foot"));
            // The heights along a leg add up to zero: 0.34 - 0.01 + 0.21 - 0.54 = 0. If one of
            // them changes alone, the feet no longer rest on the ground.
            Puppet.Bone(hip, "Body", out_.x * 0.13f, -0.01f, out_.z * 0.16f)
                .Bone(knee, hip, out_.x * 0.25f, 0.21f, out_.z * 0.25f)
                .Bone(foot, knee, out_.x * 0.26f, -0.54f, out_.z * 0.26f);
            legs[i] = new Leg(Puppet[hip], Puppet[knee], Puppet[foot], out_, Puppet.RestPlace(Puppet[foot]));
        }

        body = Puppet["Body"];
        Loose = [new LooseBones(Puppet,
            new Streamer(new Vector3(0f, 0.02f, -0.16f)) { Bend = 16f, Stiffness = 900f, Weight = 2f, Air = 0.0003f }, "TailTip")];
    }

    public Puppet Puppet { get; } = new();
    public LooseBones[] Loose { get; }

    public static string NameOf(int leg, string joint) => $"{(leg % 2 == 0 ? "Left" : "Right")}{joint}{leg / 2 + 1}";

    /// <param name="step">Returns an additional offset for each foot while walking; null for none.</param>
    public void Show(in SpiderPose pose, Func<int, Vector3>? step = null)
    {
        Puppet.Shift("Body", pose.Body);
        Puppet.Turn("Body", pose.BodyTurn);
        Puppet.Turn("Tail", pose.Tail);
        Puppet.Turn("Head", pose.Head);
        var turn = Puppet.Rotation(body);
        var middle = Puppet.Place(body);
        // Cancels the body's rotation, so that the thread stays vertical while the spider swings
        // or turns.
        Puppet.Turn(Puppet["Thread"], Quaternion.Inverse(turn));
        Puppet.Shift("ThreadEnd", new Vector3(0f, pose.Thread.x, 0f));
        for (var i = 0; i < 8; i++)
        {
            var leg = legs[i];
            var at = new Vector3(leg.Rest.x * pose.Feet.x, pose.Feet.y, leg.Rest.z * pose.Feet.x);
            // Front.z = 1 brings both front feet to the middle; a negative value spreads them, so
            // -0.5 gives 1.5 times the width.
            if (i < 2) at = new Vector3(at.x * (1f - pose.Front.z), at.y + pose.Front.y, at.z + pose.Front.x);
            if (step is not null) at += step(i);
            // Where the foot would be if it were fixed to the body. In the rest pose this equals
            // at, so the blend by Feet.z then changes nothing.
            var held = middle + turn * (at - new Vector3(0f, Height, 0f));
            Puppet.Reach(leg.Hip, leg.Knee, leg.Foot, Vector3.Lerp(at, held, pose.Feet.z), turn * (Vector3.Up + leg.Out * 0.25f),
                Vector3.Up + leg.Out * 0.25f);
        }
    }

    private readonly record struct Leg(int Hip, int Knee, int Foot, Vector3 Out, Vector3 Rest);
}
