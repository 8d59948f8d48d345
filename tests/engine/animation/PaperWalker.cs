using System;
using System.Collections.Generic;
using Engine;

namespace Engine.Tests;

/// <summary>
/// A character made in code: hips, spine and two legs of folded paper, a skin over them, and clips that carry it along.
/// It moves by root motion alone.
/// </summary>
internal sealed class PaperWalker : Component
{
    public const float WalkSpeed = 1.25f, RunSpeed = 3f;

    public static readonly int Pace = NameHash.Of("Pace"), Halt = NameHash.Of("Halt");

    public int Steps { get; private set; }
    public Animator Animator => Get<Animator>()!;

    public static PaperWalker Build(AnimatorUpdateMode mode = AnimatorUpdateMode.Normal)
    {
        var body = new SceneObject("Walker").Transform;
        var hips = Bone("Hips", body, new Vector3(0f, 1f, 0f));
        Transform[] bones = [hips, Bone("Spine", hips, new Vector3(0f, 0.3f, 0f)), Bone("LeftLeg", hips, new Vector3(-0.15f, 0f, 0f)), Bone("RightLeg", hips, new Vector3(0.15f, 0f, 0f))];
        var skin = new SceneObject("Skin").Add<SkinnedRenderer>();
        skin.Transform.SetParent(body);
        skin.SharedMesh = Skin(bones);
        skin.Bones = bones;
        skin.RootBone = hips;

        var walker = body.Object.Add<PaperWalker>();
        var animator = body.Object.Add<Animator>();
        animator.UpdateMode = mode;
        animator.Controller = Controller();
        return walker;
    }

    public static AnimatorController Controller()
    {
        var controller = new AnimatorController("Walker").Float("Pace").Trigger("Halt");
        var layer = controller.Layer("Body");
        var moving = layer.State("Moving", StateMotion.Blend("Pace", (0f, Idle()), (1f, Stride("Walk", 0.8f, WalkSpeed, 25f)), (2f, Stride("Run", 0.5f, RunSpeed, 45f))));
        var halting = layer.State("Halting", Halting());
        moving.To(halting).When("Halt").After(10f);
        return controller;
    }

    protected internal override void OnAnimatorMove()
    {
        Transform.Position += Animator.DeltaPosition;
        Transform.Rotation = Animator.DeltaRotation * Transform.Rotation;
    }

    private void StepHandler(Foot foot) => Steps += foot == Foot.Left ? 1 : 1000;

    private static AnimationClip Idle() => new AnimationClip("Idle", 2f, loops: true)
        .Turn("Hips/Spine", (0f, Quaternion.Identity), (1f, Quaternion.Euler(4f, 0f, 0f)), (2f, Quaternion.Identity));

    private static AnimationClip Stride(string name, float length, float speed, float swing)
    {
        Quaternion ahead = Quaternion.Euler(-swing, 0f, 0f), behind = Quaternion.Euler(swing, 0f, 0f);
        return new AnimationClip(name, length, loops: true)
            .Turn("Hips/LeftLeg", (0f, ahead), (length / 2f, behind), (length, ahead))
            .Turn("Hips/RightLeg", (0f, behind), (length / 2f, ahead), (length, behind))
            .Travel(Vector3.Forward * (speed * length))
            .Call(0f, "StepHandler", (int)Foot.Left)
            .Call(length / 2f, "StepHandler", (int)Foot.Right);
    }

    // The last metre: slower and slower, and there it stands.
    private static AnimationClip Halting()
    {
        var clip = new AnimationClip("Halting", 1f)
            .Turn("Hips/LeftLeg", (0f, Quaternion.Euler(-25f, 0f, 0f)), (0.8f, Quaternion.Identity))
            .Turn("Hips/RightLeg", (0f, Quaternion.Euler(25f, 0f, 0f)), (0.8f, Quaternion.Identity));
        var way = new List<(float, Vector3)>();
        for (var time = 0f; time <= 0.81f; time += 0.1f) way.Add((time, Vector3.Forward * (1f - MathF.Pow(1f - time / 0.8f, 2f))));
        return clip.Travel([.. way]);
    }

    private static Transform Bone(string name, Transform parent, Vector3 at)
    {
        var bone = new SceneObject(name).Transform;
        bone.SetParent(parent, keepWorldPlacement: false);
        bone.LocalPosition = at;
        return bone;
    }

    // One folded strip for each bone.
    private static Mesh Skin(Transform[] bones)
    {
        var vertices = new List<Vector3>();
        var triangles = new List<int>();
        var weights = new List<BoneWeight>();
        for (byte bone = 0; bone < bones.Length; bone++)
        {
            var first = vertices.Count;
            foreach (var corner in new[] { new Vector3(-0.1f, 0f, 0f), new Vector3(0.1f, 0f, 0f), new Vector3(0f, -0.8f, 0f) })
            {
                vertices.Add(bones[bone].TransformPoint(corner));
                weights.Add(new BoneWeight { bone0 = bone, weight0 = 1f });
            }

            triangles.AddRange([first, first + 1, first + 2]);
        }

        return new Mesh("Walker")
        {
            Vertices = [.. vertices],
            Triangles = [.. triangles],
            BoneWeights = [.. weights],
            BindPoses = Array.ConvertAll(bones, static bone => bone.WorldToLocal),
        };
    }

    private enum Foot
    {
        Left = 1,
        Right = 2,
    }
}
