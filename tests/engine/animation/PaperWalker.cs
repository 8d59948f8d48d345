/*
 * Builds a walking character in code, with bones, a skinned mesh, an animator and its clips. Build
 * creates the bone objects from the Bones table, derives the mesh from their placement, and then
 * adds the walker, the animator and the controller. While the game runs, the animator's motion
 * reaches the object through OnAnimatorMove, and clip events call StepHandler by its name, which
 * adds to Steps. The order of the Bones table also numbers the bones in the mesh weights.
 */
using System;
using System.Collections.Generic;

namespace Engine.Tests;

/// <summary>A character made in code: bones, a skin of folded card, and clips that move it by root motion only.</summary>
internal sealed class PaperWalker : Component
{
    /// <summary>
    /// Metres per second. Stride multiplies them by the clip length, so a walking pass covers 1.25
    /// * 0.8 = 1 m and a running pass 3 * 0.5 = 1.5 m.
    /// </summary>
    public const float WalkSpeed = 1.25f, RunSpeed = 3f;

    public static readonly int Pace = NameHash.Of("Pace"), Halt = NameHash.Of("Halt");

    // The bones: name, parent, local position, and length and width of the attached card.
    private static readonly (string Name, string Parent, Vector3 At, float Length, float Width)[] Bones =
    [
        ("Hips", "", new Vector3(0f, 0.9f, 0f), 0.15f, 0.3f),
        ("Spine", "Hips", new Vector3(0f, -0.02f, 0f), -0.6f, 0.36f),
        ("Head", "Hips/Spine", new Vector3(0f, 0.58f, 0f), -0.3f, 0.3f),
        ("LeftArm", "Hips/Spine", new Vector3(-0.2f, 0.54f, 0f), 0.5f, 0.1f),
        ("RightArm", "Hips/Spine", new Vector3(0.2f, 0.54f, 0f), 0.5f, 0.1f),
        ("LeftLeg", "Hips", new Vector3(-0.1f, 0f, 0f), 0.45f, 0.15f),
        ("RightLeg", "Hips", new Vector3(0.1f, 0f, 0f), 0.45f, 0.15f),
        ("Shin", "Hips/LeftLeg", new Vector3(0f, -0.45f, 0f), 0.45f, 0.12f),
        ("Shin", "Hips/RightLeg", new Vector3(0f, -0.45f, 0f), 0.45f, 0.12f),
    ];

    public int Steps { get; private set; }
    public Animator Animator => Get<Animator>()!;

    public static PaperWalker Build(AnimatorUpdateMode mode = AnimatorUpdateMode.Normal)
    {
        var body = new SceneObject("Walker").Transform;
        var bones = new Transform[Bones.Length];
        for (var i = 0; i < bones.Length; i++)
        {
            bones[i] = new SceneObject(Bones[i].Name).Transform;
            // Find needs the parent to exist already, so a bone must come after its parent in the
            // table. The full path also tells the two bones named Shin apart.
            bones[i].SetParent(Bones[i].Parent.Length == 0 ? body : body.Find(Bones[i].Parent), keepWorldPlacement: false);
            bones[i].LocalPosition = Bones[i].At;
        }

        var skin = new SceneObject("Skin").Add<SkinnedRenderer>();
        skin.Transform.SetParent(body);
        skin.SharedMesh = Skin(bones);
        skin.Bones = bones;
        skin.RootBone = bones[0];

        var walker = body.Object.Add<PaperWalker>();
        var animator = body.Object.Add<Animator>();
        animator.UpdateMode = mode;
        animator.Controller = Controller();
        return walker;
    }

    protected internal override void OnAnimatorMove()
    {
        // The delta is added as it is, so it must already contain the object's rotation and scale.
        // The rotation delta stands on the left and therefore turns about fixed axes rather than
        // the object's own.
        Transform.Position += Animator.DeltaPosition;
        Transform.Rotation = Animator.DeltaRotation * Transform.Rotation;
    }

    private static AnimatorController Controller()
    {
        var controller = new AnimatorController("Walker").Float("Pace").Trigger("Halt");
        var layer = controller.Layer("Body");
        var moving = layer.State("Moving",
            StateMotion.Blend("Pace", (0f, Idle()), (1f, Stride("Walk", 0.8f, WalkSpeed, 25f)), (2f, Stride("Run", 0.5f, RunSpeed, 45f))));
        // The limit counts passes of the state, not seconds. Entered at pass 1 with a pace of 1,
        // the state leaves nine passes of 1 m before the halt.
        moving.To(layer.State("Halting", Halting())).When("Halt").After(10f);
        return controller;
    }

    /// <summary>
    /// Both feet share one number: 11 left and 10 right steps give 10011. This stays readable with
    /// fewer than 1000 left steps.
    /// </summary>
    private void StepHandler(Foot foot) => Steps += foot == Foot.Left ? 1 : 1000;

    private static AnimationClip Idle() => new AnimationClip("Idle", 2f, loops: true)
        .Turn("Hips/Spine", (0f, Quaternion.Identity), (1f, Pitch(4f)), (2f, Quaternion.Identity));

    // Creates a clip of two steps: while one leg moves back straight, the other moves forward with a bent knee.
    private static AnimationClip Stride(string name, float length, float speed, float swing)
    {
        float half = length / 2f, quarter = length / 4f;
        // The left leg starts in front and the right one behind, and each arm swings against the
        // leg on its side. In the walk, the left foot steps at 0 s and the right at 0.4 s, and the
        // left knee is bent most, by 50 degrees, at 0.6 s.
        return new AnimationClip(name, length, loops: true)
            .Turn("Hips/LeftLeg", (0f, Pitch(-swing)), (half, Pitch(swing)), (length, Pitch(-swing)))
            .Turn("Hips/RightLeg", (0f, Pitch(swing)), (half, Pitch(-swing)), (length, Pitch(swing)))
            .Turn("Hips/LeftLeg/Shin", (half, Pitch(0.2f * swing)), (half + quarter, Pitch(2f * swing)), (length, Pitch(0f)))
            .Turn("Hips/RightLeg/Shin", (0f, Pitch(0.2f * swing)), (quarter, Pitch(2f * swing)), (half, Pitch(0f)))
            .Turn("Hips/Spine/LeftArm", (0f, Pitch(swing)), (half, Pitch(-swing)), (length, Pitch(swing)))
            .Turn("Hips/Spine/RightArm", (0f, Pitch(-swing)), (half, Pitch(swing)), (length, Pitch(-swing)))
            .Turn("Hips/Spine", (0f, Pitch(0.3f * swing)))
            .Travel(Vector3.Forward * (speed * length))
            .Call(0f, "StepHandler", (int)Foot.Left)
            .Call(half, "StepHandler", (int)Foot.Right);
    }

    // Creates the clip for the last metre, in which the character slows down and stops.
    private static AnimationClip Halting()
    {
        var way = new (float, Vector3)[9];
        // The distance is 1 - (1 - i/8)^2, so it grows ever more slowly: 0.75 m after 0.4 s and 1
        // m after 0.8 s. In the last 0.2 s of the clip the character stands.
        for (var i = 0; i < way.Length; i++) way[i] = (i * 0.1f, Vector3.Forward * (1f - MathF.Pow(1f - i / 8f, 2f)));
        return new AnimationClip("Halting", 1f)
            .Turn("Hips/LeftLeg", (0f, Pitch(-25f)), (0.8f, Quaternion.Identity))
            .Turn("Hips/RightLeg", (0f, Pitch(25f)), (0.8f, Quaternion.Identity))
            .Travel(way);
    }

    private static Quaternion Pitch(float degrees) => Quaternion.Euler(degrees, 0f, 0f);

    // Creates a card for each bone, folded lengthwise into four sides that become narrower towards its end.
    private static Mesh Skin(Transform[] bones)
    {
        var vertices = new List<Vector3>();
        var weights = new List<BoneWeight>();
        for (byte bone = 0; bone < bones.Length; bone++)
        {
            float length = Bones[bone].Length, width = Bones[bone].Width / 2f;
            Vector3[] ring = [new(-width, 0f, 0f), new(0f, 0f, width * 0.6f), new(width, 0f, 0f), new(0f, 0f, width * -0.6f)];
            for (var side = 0; side < 4; side++)
            {
                Vector3 a = ring[side], b = ring[(side + 1) % 4], down = new(0f, -length, 0f);
                Vector3[] corners = [a, b, down + a * 0.6f, b, down + b * 0.6f, down + a * 0.6f];
                // A negative length makes the card point upwards, which reverses the order of the corners.
                if (length < 0f) Array.Reverse(corners);
                foreach (var corner in corners)
                {
                    // The vertices lie in world space, in the pose at build time. The bind poses
                    // below undo exactly this placement, so the bones must not move between the
                    // two.
                    vertices.Add(bones[bone].TransformPoint(corner));
                    weights.Add(new BoneWeight { bone0 = bone, weight0 = 1f });
                }
            }
        }

        var triangles = new int[vertices.Count];
        for (var i = 0; i < triangles.Length; i++) triangles[i] = i;
        var mesh = new Mesh("Walker")
        {
            Vertices = [.. vertices], Triangles = triangles, BoneWeights = [.. weights],
            BindPoses = Array.ConvertAll(bones, static bone => bone.WorldToLocal)
        };
        mesh.RecalculateNormals();
        return mesh;
    }

    private enum Foot
    {
        Left = 1,
        Right = 2,
    }
}
