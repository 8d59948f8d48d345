/*
 * Checks how the Animator combines layers, transitions and blends into the pose of a small bone
 * tree. At makes clips that hold bones at a fixed height and Build creates the bones, so a
 * measured height directly shows the blend weights. Each test steps frames of chosen length and
 * reads local positions, while the last one records the order of callbacks.
 */
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class AnimationPoseTests
{
    [Fact]
    public void Weight_of_an_animation_layer_determines_how_much_it_changes_the_pose()
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Hero").Bool("Wave");
        var body = controller.Layer("Body");
        // Armour starts with the same letters as Arm but is not below it. The second layer is
        // limited to Arm, so it must move Arm/Hand and leave Armour alone.
        body.State("Low", At("Low", 0f, "Arm", "Arm/Hand", "Armour"));
        var arms = controller.Layer("Arms").Moves("Arm");
        // A state without a clip moves nothing, so the lower layer shows through.
        var rest = arms.State("Nothing");
        var waving = arms.State("High", At("High", 10f, "Arm", "Arm/Hand", "Armour"));
        rest.To(waving).When("Wave").Over(0.5f);
        waving.To(rest).When("Wave", false);
        var animator = Build(controller, "Arm", "Arm/Hand", "Armour");

        float Height(string path) => animator.Transform.Find(path)!.LocalPosition.y;
        game.StepFrames(1, 0.1);
        Assert.Equal(0f, Height("Arm"));
        animator.SetBool(NameHash.Of("Wave"), true);
        // This frame only starts the transition. The next one advances it by 0.25 of 0.5, which is
        // half way from 0 to 10; had the first 0.1 counted, the height would be 7.
        game.StepFrames(1, 0.1);
        game.StepFrames(1, 0.25);
        Assert.Equal(5f, Height("Arm"), 3);
        game.StepFrames(2, 0.25);
        Assert.Equal(10f, Height("Arm/Hand"), 3);
        Assert.Equal(0f, Height("Armour"));
        // The layer now contributes 0.3 × 10 over the 0 of the layer below.
        animator.SetLayerWeight(1, 0.3f);
        game.StepFrames(1, 0.1);
        Assert.Equal(3f, Height("Arm"), 3);
    }

    [Fact]
    public void Bone_returns_to_its_initial_pose_when_no_animation_moves_it()
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Hero");
        var body = controller.Layer("Body");
        body.State("Up", At("Up", 4f, "Arm"));
        body.State("Still", At("Still", 1f, "Leg"));
        var animator = Build(controller, "Arm", "Leg");
        var arm = animator.Transform.Find("Arm")!;
        // Set after Build but before the first frame, so this still counts as the initial pose.
        arm.LocalPosition = new Vector3(7f, 7f, 7f);
        game.StepFrames(1, 0.1);
        Assert.Equal(new Vector3(0f, 4f, 0f), arm.LocalPosition);
        animator.Play(NameHash.Of("Still"));
        game.StepFrames(1, 0.1);
        // The new clip moves only the leg, so the arm must go back to its initial pose and not
        // keep the height of 4.
        Assert.Equal(new Vector3(7f, 7f, 7f), arm.LocalPosition);
    }

    [Fact]
    public void Character_returns_to_its_initial_pose_when_its_animator_controller_is_replaced()
    {
        using var game = new SteppedGame();
        AnimatorController first = new("Rider"), second = new("Walker");
        first.Layer("Body").State("Up", At("Up", 4f, "Arm"));
        var body = second.Layer("Body");
        body.State("Still", At("Still", 1f, "Leg"));
        // This state moves the arm but is not the one playing, since the layer starts in the state
        // added first. The arm must therefore rest at 0.
        body.State("Wave", At("Wave", 9f, "Arm"));
        var animator = Build(first, "Arm", "Leg");
        game.StepFrames(1, 0.1);
        Assert.Equal(4f, animator.Transform.Find("Arm")!.LocalPosition.y);
        animator.Controller = second;
        // No frame is stepped before this check: the assignment itself restores the arm and
        // applies the new controller's first pose.
        Assert.Equal((0f, 1f), (animator.Transform.Find("Arm")!.LocalPosition.y, animator.Transform.Find("Leg")!.LocalPosition.y));
        game.StepFrames(1, 0.1);
        Assert.Equal(0f, animator.Transform.Find("Arm")!.LocalPosition.y);
    }

    [Fact]
    public void Interrupting_an_animation_transition_causes_no_visible_jump()
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Hero");
        var body = controller.Layer("Body");
        body.State("A", At("A", 0f, "Arm"));
        body.State("B", At("B", 10f, "Arm"));
        body.State("C", At("C", 20f, "Arm"));
        var animator = Build(controller, "Arm");
        var arm = animator.Transform.Find("Arm")!;
        game.StepFrames(1, 0.1);
        // Unlike a transition started by a condition, this fade already advances in the next
        // frame: 0.4 of the way from 0 to 10 is 4.
        animator.CrossFade(NameHash.Of("B"), 1f);
        game.StepFrames(1, 0.4);
        Assert.Equal(4f, arm.LocalPosition.y, 3);
        animator.CrossFade(NameHash.Of("C"), 1f);
        // B counts as the current state from the moment the second fade begins, although it was
        // only partly faded in.
        Assert.True(animator.GetCurrentState(0).Is("B"));
        // A tiny step exposes any jump. The fade to C must start from the blended height of 4, not
        // from B's 10, so half way it reaches 4 + 0.5 × (20 - 4) = 12.
        game.StepFrames(1, 0.001);
        Assert.InRange(arm.LocalPosition.y, 4f, 4.1f);
        game.StepFrames(1, 0.499);
        Assert.Equal(12f, arm.LocalPosition.y, 3);
    }

    /// <summary>
    /// Values beyond the outermost clip give that clip alone, as with 5. The point (0.5, 0.5) is
    /// equally far from all three clips, so each weighs a third: (0 + 1 + 10) / 3.
    /// </summary>
    [Theory]
    [InlineData(0f, 0f, 0f)]
    [InlineData(0f, 1f, 1f)]
    [InlineData(0f, 0.5f, 0.5f)]
    [InlineData(1f, 0f, 10f)]
    [InlineData(5f, 0f, 10f)]
    [InlineData(0.5f, 0f, 5f)]
    [InlineData(0.5f, 0.5f, 11f / 3f)]
    public void Sideways_and_forward_animations_are_blended_by_movement_direction(float x, float y, float height)
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Spider").Float("MoveRight").Float("MoveForward");
        controller.Layer("Body").State("Moving", StateMotion.Blend("MoveRight", "MoveForward",
            (0f, 0f, At("Idle", 0f, "Body")), (0f, 1f, At("Ahead", 1f, "Body")), (1f, 0f, At("Right", 10f, "Body"))));
        var animator = Build(controller, "Body");
        animator.SetFloat(NameHash.Of("MoveRight"), x);
        animator.SetFloat(NameHash.Of("MoveForward"), y);
        game.StepFrames(1, 0.1);
        Assert.Equal(height, animator.Transform.GetChild(0).LocalPosition.y, 3);
    }

    [Fact]
    public void Animation_clip_can_animate_blend_shapes_and_rotations()
    {
        using var game = new SteppedGame();
        var clip = new AnimationClip("Yawn", 1f)
            .Shape("Face", "Open", Curve.Linear(0f, 0f, 1f, 100f))
            .Turn("Face", (0f, Quaternion.Identity), (1f, Quaternion.Euler(0f, 90f, 0f)));
        var controller = new AnimatorController("Companion");
        controller.Layer("Body").State("Yawn", clip);
        var animator = Build(controller, "Face");
        var face = animator.Transform.GetChild(0).Object.Add<SkinnedRenderer>();
        var mesh = new Mesh("Face") { Vertices = [default], Triangles = [] };
        mesh.AddBlendShape(new BlendShape("Shut", [Vector3.Up]));
        mesh.AddBlendShape(new BlendShape("Open", [Vector3.Up]));
        face.SharedMesh = mesh;
        game.StepFrames(1, 0.25);
        // Open is the second shape added, so it has index 1, while the clip refers to it by name.
        // A quarter of the way from 0 to 100 is 25.
        Assert.Equal(25f, face.GetBlendShapeWeight(1), 2);
        // Indexes outside the mesh's two shapes are ignored when writing and give 0 when reading.
        face.SetBlendShapeWeight(-1, 50f);
        face.SetBlendShapeWeight(2, 50f);
        Assert.Equal([0f, 0f, 0f], [face.GetBlendShapeWeight(-1), face.GetBlendShapeWeight(0), face.GetBlendShapeWeight(2)]);
        // Rotation keys ease in and out here by 3t² - 2t³. At t = 0.25 that is 0.15625, so the
        // angle is about 14.06° instead of the 22.5° of linear blending.
        Assert.Equal(90f * (3f * 0.0625f - 2f * 0.015625f), face.Transform.LocalEulerAngles.y, 2);
    }

    [Fact]
    public void Inverse_kinematics_callback_is_called_after_the_root_motion_callback()
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Hero");
        controller.Layer("Body").State("Idle");
        var head = controller.Layer("Head");
        head.inverseKinematics = true;
        head.State("Idle");
        var animator = Build(controller);
        var listener = animator.Object.Add<Listener>();
        game.StepFrames(1, 0.1);
        // With time stopped, the second frame must add no callbacks, so one pair is expected. Only
        // layer 1 has inverse kinematics switched on, hence "limbs 1".
        Time.Scale = 0f;
        game.StepFrames(1, 0.1);
        Assert.Equal(["move", "limbs 1"], listener.Lines);
    }

    /// <summary>
    /// A single key holds the same height at every clip time, and looping keeps the clip playing,
    /// so playback time does not affect the results.
    /// </summary>
    private static AnimationClip At(string name, float height, params string[] paths)
    {
        var clip = new AnimationClip(name, 1f, loops: true);
        foreach (var path in paths) clip.Move(path, (0f, new Vector3(0f, height, 0f)));
        return clip;
    }

    /// <summary>
    /// Paths must list a parent before its children, because the parent is looked up among the
    /// bones made so far. "Arm/Hand" is split at the last slash into the name Hand and the parent
    /// Arm.
    /// </summary>
    private static Animator Build(AnimatorController controller, params string[] paths)
    {
        var animator = new SceneObject(controller.Name).Add<Animator>();
        animator.Controller = controller;
        foreach (var path in paths)
        {
            var slash = path.LastIndexOf('/');
            new SceneObject(path[(slash + 1)..]).Transform.SetParent(slash < 0
                ? animator.Transform : animator.Transform.Find(path[..slash]));
        }

        return animator;
    }

    private sealed class Listener : Component
    {
        public List<string> Lines { get; } = [];
        protected internal override void OnAnimatorMove() => Lines.Add("move");
        protected internal override void OnAnimatorIK(int layer) => Lines.Add($"limbs {layer}");
    }
}
