/*
 * Checks that a small level with a fighter, a walker, a fire, a lamp and a lift carries on from a
 * save just as it would have without interruption. The test saves, watches the level run on for
 * two seconds as a reference, then spoils or rebuilds it, loads, and watches again for the same
 * time. Level builds the objects and reads them into a Look, and the two lists of Looks are
 * compared sample by sample.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

using ControlledMeshRenderer = QuenbyCore.Identifiable.ControlledMeshRenderer;

public sealed class LevelStateTests
{
    private static readonly int Strike = NameHash.Of("Strike");

    // A player who loads, or whose hero is brought back to life in the level that goes on, sees what he would have seen.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_level_goes_on_as_if_nothing_had_happened(bool sceneIsReloaded)
    {
        using var game = new SteppedGame();
        var level = game.Build(() => new Level());
        game.Step(0.5);
        level.Fighter.SetTrigger(Strike);
        level.Lamp.Material!.Color = new Color(1f, 0.2f, 0f);
        level.Lift.T = 0.4f;
        game.Step(0.25);
        // Makes sure the save falls inside the blend from Idle to Attack, since a state captured
        // between transitions would be much easier to restore.
        Assert.True(level.Fighter.animator!.IsInTransition(0));
        var saved = new SavedLevel();
        // One each for the fighter, fire, lamp and lift, and two for the walker, whose transform
        // and animator are numbered separately. The lift's ControlledTransform gets no identifier
        // and is not counted.
        Assert.Equal(6, saved.Count);
        // Runs the same level past the save, so the captured state must not change along with the
        // live objects.
        var unbroken = Watch(game, level);

        if (sceneIsReloaded) level = game.Build(() => new Level());
        else level.Spoil();
        // Lets the rebuilt or spoiled level run for a while, so that loading meets objects in
        // motion.
        game.Step(0.3);
        saved.Load();
        var loaded = Watch(game, level);
        for (var i = 0; i < unbroken.Count; i++) Assert.True(unbroken[i].IsLike(loaded[i]), $"{i}: {unbroken[i]} became {loaded[i]}");
        Assert.DoesNotContain(game.Log, entry => entry.Level >= LogLevel.Warning);
    }

    private static List<Look> Watch(SteppedGame game, Level level)
    {
        var looks = new List<Look>();
        for (var i = 0; i < 20; i++)
        {
            game.Step(0.1);
            looks.Add(level.Look());
        }

        return looks;
    }

    /// <summary>
    /// One sample of what a player would see. Values that advance with time are compared with a
    /// tolerance, and the spark count may differ by one. The animation state and the lift must
    /// match exactly, because T does not change while the level is watched.
    /// </summary>
    private readonly record struct Look(int State, float StateTime, Vector3 Walker, float WalkerTime, int Sparks, Vector3 OldestSpark, Color Lamp, Vector3 Lift)
    {
        public bool IsLike(in Look other) =>
            State == other.State && Math.Abs(StateTime - other.StateTime) < 0.03f && Vector3.Distance(Walker, other.Walker) < 0.05f && Math.Abs(WalkerTime - other.WalkerTime) < 0.03f
            && Math.Abs(Sparks - other.Sparks) <= 1 && Vector3.Distance(OldestSpark, other.OldestSpark) < 0.1f && Math.Abs(Lamp.r - other.Lamp.r) + Math.Abs(Lamp.g - other.Lamp.g) < 0.01f && Lift == other.Lift;
    }

    private sealed class Level
    {
        /// <summary>
        /// Counts up in order of construction, from fighter 1 to lift 6, and starts again at 1 for
        /// each Level. A rebuilt level must create its objects in the same order, or saved states
        /// would reach the wrong ones.
        /// </summary>
        private short identifier = 1;

        public Level()
        {
            var fighting = new AnimatorController("Fighter").Trigger("Strike");
            var body = fighting.Layer("Body");
            body.State("Idle").To(body.State("Attack")).When("Strike").Over(0.5f);
            Fighter = Animate(new SceneObject("Fighter"), fighting);

            // Carried along by its own steps, through its body.
            var walking = new AnimatorController("Walker");
            walking.Layer("Body").State("Walk", new AnimationClip("Walk", 1f, loops: true).Travel(new Vector3(0f, 0f, 2f)));
            Walker = Make<ControlledTransform>("Walker");
            Walker.rigidbody = Walker.Object.Add<RigidBody>();
            Walker.allowRigidbodyInterpolation = true;
            Walker.controlledAnimator = Animate(Walker.Object, walking);
            Walker.animatorInfluence = ControlledTransform.AnimatorTransformType.PositionAndRotation;

            Fire = Make<ControlledParticleSystem>("Fire");
            Fire.particleSystem = Fire.Object.Add<ParticleSystem>();
            // The longest run lasts about 5 seconds, so no spark reaches the end of its life and
            // the oldest one can be followed throughout.
            Fire.particleSystem.StartLifetime = 10f;
            Fire.stateMode = ControlledParticleSystemStateMode.StoreParticles;
            Fire.storedParticleProperties = (ParticleProperty)8191;

            Lamp = Make<ControlledMeshRenderer>("Lamp");
            Lamp.meshRenderer = Lamp.Object.Add<MeshRenderer>();
            Lamp.meshRenderer.SharedMaterial = new Material("Level/Paper");

            Lift = Make<MoveInterpolatable>("Lift");
            Lift.controlledTransform = Lift.Object.Add<ControlledTransform>();
            Lift.destination = new BehaviourMoveTarget { type = MoveTarget.MoveTargetType.WorldPosition, positionVector = new Vector3(0f, 5f, 0f) };
            Lift.origin.type = MoveTarget.MoveTargetType.WorldPosition;
        }

        public ControlledAnimator Fighter { get; }
        public ControlledTransform Walker { get; }
        public ControlledParticleSystem Fire { get; }
        public ControlledMeshRenderer Lamp { get; }
        public MoveInterpolatable Lift { get; }

        /// <summary>
        /// Moves each object away from its saved state, so that a part skipped by loading shows up
        /// in the comparison instead of passing unnoticed.
        /// </summary>
        public void Spoil()
        {
            Fighter.CrossFade(NameHash.Of("Idle"), 0f, 0, 0.9f);
            Walker.WarpPosition(new Vector3(50f, 0f, 0f));
            Walker.WarpForward(Vector3.Right);
            Fire.Stop();
            Lamp.Material!.Color = Color.Black;
            Lamp.Material.SetFloat(ShaderProperty.Of("_GlowAmt"), 1f);
            Lift.T = 0.9f;
        }

        public Look Look()
        {
            // The array is sized to the live particles. At least one must exist, since the first
            // is read below.
            var sparks = new Particle[Fire.particleSystem!.ParticleCount];
            Fire.particleSystem.GetParticles(sparks);
            var fighter = Fighter.animator!.GetCurrentState(0);
            return new Look(
                fighter.NameHash, fighter.NormalizedTime, Walker.Position, Walker.controlledAnimator!.animator!.GetCurrentState(0).NormalizedTime,
                sparks.Length, sparks[0].Position, Lamp.meshRenderer!.Material!.Color, Lift.Transform.Position);
        }

        private T Make<T>(string name) where T : StateBehaviour => Number(new SceneObject(name).Add<T>());

        private T Number<T>(T thing) where T : StateBehaviour
        {
            thing.Identifier = identifier++;
            return thing;
        }

        private ControlledAnimator Animate(SceneObject character, AnimatorController controller)
        {
            character.Add<Animator>().Controller = controller;
            var animator = Number(character.Add<ControlledAnimator>());
            animator.animator = character.Get<Animator>();
            return animator;
        }
    }
}
