using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Creates the hero, a knight of folded paper. He is 1.7 units tall with his hat and fits a capsule of height 1.5 and radius 0.28. His
/// blade reaches 1.6 units from his position.
/// </summary>
public static class Hero
{
    private static Parts? parts;

    static Hero() => CleanStart.Register(static () => parts = null);

    /// <summary>
    /// Textures of the costumes, in the order in which the hero wears them. His material blends from "_OriginTex" to "_TargetTex" by
    /// "_TargetAmount".
    /// </summary>
    public static ReadOnlySpan<Texture2D> Dresses => Shared.Dresses;

    /// <summary>
    /// When the blade hits in the clips "Attack01", "Attack02", "AttackFinal" and "ChargeAttack". x: point of the clip at which the sweep
    /// starts, 0 to 1; the same value is also the delay of the first hit in seconds. y: duration of the sweep in seconds.
    /// </summary>
    public static ReadOnlySpan<Vector2> SwingTimes =>
        new Vector2[] { new(0.06f, 0.03f), new(0.06f, 0.03f), new(0.11f, 0.02f), new(0.045f, 0.22f) };

    /// <summary>The movement of a dodge over its duration in seconds, relative to the hero: right, up, forwards.</summary>
    public static (float Duration, Curve X, Curve Y, Curve Z) DodgePath
    {
        get
        {
            var clip = Shared.Dodge;
            var ahead = Array.ConvertAll(clip.root.positions, static key => new CurveKey(key.time, key.value.z));
            for (var i = 1; i < ahead.Length; i++)
            {
                var slope = (ahead[i].value - ahead[i - 1].value) / (ahead[i].time - ahead[i - 1].time);
                (ahead[i - 1].outSlope, ahead[i].inSlope) = (slope, slope);
            }

            return (clip.length, Curve.Constant(0f), Curve.Constant(0f), new Curve(ahead));
        }
    }

    private static Parts Shared => parts ??= new Parts(new HeroRig());

    /// <summary>
    /// Creates the hero with his sword on his back. All heroes share their meshes, materials and controller. Attachment points: "HandPoint"
    /// and "BackPoint" for the "Sword", "LeftFoot", "RightFoot", "TrailPoint", "AttackOrigin", and "Ahead", which the camera follows. The
    /// clips call StepHandler(foot), AttackSoundAnimationHandler(attack) and InteractAnimationEventHandler().
    /// </summary>
    public static Figure Build()
    {
        var rig = Shared.Rig.Puppet;
        var hero = new SceneObject("Hero");
        var bones = rig.Build(hero.Transform);
        var skin = rig.Dress(hero, bones, Shared.Body, Shared.Card);

        Point("HandPoint", bones[rig["RightHand"]], new Vector3(0f, -0.05f, 0.01f), Quaternion.Euler(90f, 0f, 0f));
        var back = Point("BackPoint", bones[rig["Chest"]], new Vector3(0.17f, 0.20f, -0.215f),
            Quaternion.LookRotation(new Vector3(-0.80f, 0.60f, 0f), new Vector3(-0.60f, -0.80f, -0.06f)));
        Point("TrailPoint", bones[rig["Spine"]], default, Quaternion.Identity);
        // Low enough for attacks to hit spiders, which are 0.67 units high.
        Point("AttackOrigin", hero.Transform, new Vector3(0f, 0.5f, 0f), Quaternion.Identity);
        var sword = new SceneObject("Sword");
        sword.Transform.SetParent(back, keepWorldPlacement: false);
        sword.Add<MeshFilter>().SharedMesh = Shared.Sword;
        sword.Add<MeshRenderer>().SharedMaterial = Shared.Steel;

        var scarf = hero.Add<Scarf>();
        scarf.ends = [bones[rig["LeftScarf1"]], bones[rig["RightScarf1"]]];
        scarf.hips = bones[rig["Hips"]];
        scarf.chest = bones[rig["Chest"]];
        scarf.head = bones[rig["Head"]];

        var animator = hero.Add<Animator>();
        animator.UpdateMode = AnimatorUpdateMode.Physics;
        animator.Controller = Shared.Moves;
        return new Figure(hero, skin, animator);
    }

    private static Transform Point(string name, Transform parent, Vector3 at, Quaternion rotation)
    {
        var point = new SceneObject(name).Transform;
        point.SetParent(parent, keepWorldPlacement: false);
        (point.LocalPosition, point.LocalRotation) = (at, rotation);
        return point;
    }

    /// <summary>The assets that all heroes share.</summary>
    private sealed class Parts
    {
        public Parts(HeroRig rig)
        {
            Rig = rig;
            Body = HeroBody.Fold(rig.Puppet);
            Dresses = [HeroBody.Dress(0), HeroBody.Dress(1), HeroBody.Dress(2)];
            Card = HeroBody.Card(Dresses[0]);
            Moves = HeroController.Make(rig);
            Dodge = Moves.layers[0].states.Find(static state => state.name == "Dodge")!.motion.points[0].clip;
        }

        public HeroRig Rig { get; }
        public Mesh Body { get; }
        public Mesh Sword { get; } = HeroBody.Sword();
        public Texture2D[] Dresses { get; }
        public Material Card { get; }
        public Material Steel { get; } = HeroBody.Steel();
        public AnimatorController Moves { get; }
        public AnimationClip Dodge { get; }
    }
}
