using System;
using Engine;

namespace Vimbrel.Benchmarks;

internal sealed class AnimationBenchmarks : IBenchmarks
{
    private const int Transforms = 40;
    private const int Crowd = 50;

    public void Run(Report report)
    {
        Animators(report);
        Parameters(report);
        Curves(report);
        Timelines(report);
    }

    private static void Animators(Report report)
    {
        GameLoop.Begin(new SteppedHost());
        var usual = AnimatorController.NameListener;
        AnimatorController.NameListener = static _ => new Listener();
        AnimationClip walk = Clip("Walk", 10f), run = Clip("Run", 30f), wave = Clip("Wave", 60f);
        var controller = new AnimatorController("Hero").Float("Speed", 1f);
        var body = controller.Layer("Body");
        body.State("Walk", walk);
        body.State("Run", run).SpeedBy("Speed");
        controller.Layer("Arms").Weight(0.5f).State("Wave", wave);

        for (var i = 0; i < Crowd; i++)
        {
            var animator = new SceneObject("Hero").Add<Animator>();
            var at = animator.Transform;
            for (var bone = 0; bone < Transforms; bone++)
            {
                // Chains of eight bones each, like a character's spine and limbs.
                var child = new SceneObject($"Bone{bone}").Transform;
                child.SetParent(bone % 8 == 0 ? animator.Transform : at);
                at = child;
            }

            animator.Controller = controller;
            animator.Object.Add<Steps>();
            animator.CrossFade(NameHash.Of("Run"), 1e6f);
        }

        // The first frames include the initialization, which must not be measured.
        GameLoop.Advance(1.0 / 60.0);
        GameLoop.Advance(1.0 / 60.0);

        var plan = new PosePlan();
        BoundClip[] clips = [plan.Bind(walk), plan.Bind(run), plan.Bind(wave)];
        var poses = new (Pose Lower, Pose Upper)[Crowd];
        for (var i = 0; i < Crowd; i++) poses[i] = (new Pose(plan), new Pose(plan));
        var time = 0.0;
        report.Compare(
            "50 animators beside their bare clips",
            Engine.Animators.Advance,
            () =>
            {
                time += 1.0 / 60.0;
                foreach (var (lower, upper) in poses)
                {
                    lower.Clear();
                    lower.Add(clips[0], time, 0.5f);
                    lower.Add(clips[1], time, 0.5f);
                    upper.Clear();
                    upper.Add(clips[2], time, 1f);
                    for (var bone = 0; bone < Transforms; bone++)
                        lower.Rotations[bone] = Pose.MixNearer(lower.Rotations[bone], upper.Rotations[bone], 0.5f);
                }
            },
            3);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++) Engine.Animators.Advance();
        report.Figure("1,000 evaluations of 50 animators", GC.GetAllocatedBytesForCurrentThread() - before, "B", 0);
        AnimatorController.NameListener = usual;
    }

    private static void Parameters(Report report)
    {
        Animator few = WithParameters(2), many = WithParameters(26);
        int second = NameHash.Of("Parameter1"), last = NameHash.Of("Parameter25");
        report.Compare("set a parameter among 26 beside 2", () => Set(many, last), () => Set(few, second), 1.5);

        static Animator WithParameters(int count)
        {
            var controller = new AnimatorController("Hero");
            for (var i = 0; i < count; i++) controller.Float($"Parameter{i}");
            controller.Layer("Body").State("Idle");
            var animator = new SceneObject("Hero").Add<Animator>();
            animator.Controller = controller;
            return animator;
        }

        static void Set(Animator animator, int parameter)
        {
            for (var i = 0; i < 1000; i++) animator.SetFloat(parameter, i);
        }
    }

    private static void Curves(Report report)
    {
        Curve two = WithKeys(2), hundred = WithKeys(100);
        var sum = 0f;
        report.Compare("a curve of 100 keys beside 2", () => Read(hundred), () => Read(two), 3);
        GC.KeepAlive(sum);

        static Curve WithKeys(int count)
        {
            var keys = new CurveKey[count];
            for (var i = 0; i < count; i++) keys[i] = new CurveKey(i / (count - 1f), i % 2);
            return new Curve(keys);
        }

        void Read(Curve curve)
        {
            for (var i = 0; i < 1000; i++) sum += curve.Evaluate(i * 0.001f);
        }
    }

    private static void Timelines(Report report)
    {
        var director = new SceneObject("Director").Add<Director>();
        director.Asset = new Timeline { fixedDuration = 1e9 };
        director.Play();
        report.Bytes("a playing director between clip starts", director.Advance);
    }

    private static AnimationClip Clip(string name, float swing)
    {
        var clip = new AnimationClip(name, 1f, loops: true).Travel(Vector3.Forward).Call(0.25f, "StepHandler", 1)
            .Call(0.75f, "StepHandler", 2);
        for (var bone = 0; bone < Transforms; bone++)
        {
            var path = "";
            for (var above = bone - bone % 8; above <= bone; above++) path += path.Length == 0 ? $"Bone{above}" : $"/Bone{above}";
            clip.Turn(path, (0f, Quaternion.Euler(swing, bone, 0f)), (0.5f, Quaternion.Euler(-swing, bone, 0f)),
                (1f, Quaternion.Euler(swing, bone, 0f)));
        }

        return clip;
    }

    private sealed class Listener : AnimatorBehaviour
    {
        private int updates;
        protected internal override void OnStateUpdate(Animator animator, in PlayingState state, int layer) => updates++;
    }

    private sealed class Steps : Component
    {
        private int steps;
        private void StepHandler(int foot) => steps += foot;
    }
}
