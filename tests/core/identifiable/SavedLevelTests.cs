/*
 * Compares a level that runs on undisturbed with the same level after its saved state has been
 * loaded. Level.Build makes a small scene with fixed identifiers, and a Level instance finds its
 * objects again by these numbers. The main test brings the level into the middle of several
 * changes, saves it, records a series of Look samples, disturbs or reopens the scene, loads the
 * save and records the series again. A second test loads randomly damaged saves and looks for
 * exceptions in the log. A Level must be created after its scene is open, as it looks up the
 * objects once.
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

public sealed class SavedLevelTests
{
    /// <summary>
    /// Has to be the hash of the same name as the trigger in Level.Build, or the fighter would
    /// never leave "Idle".
    /// </summary>
    private static readonly int Strike = NameHash.Of("Strike");

    // After a save has been loaded, or a death has reset the running level, everything must continue as if nothing had happened.
    [Theory]
    [InlineData(Return.ToLivingScene)]
    [InlineData(Return.ToSceneInCode)]
    [InlineData(Return.ToSceneFromBundle)]
    public void Loaded_level_behaves_exactly_like_one_that_was_never_interrupted(Return way)
    {
        using var game = new SteppedGame();
        var builder = new ContentBuilder();
        // The same Build method fills the bundled scene and the one built in code, so the three
        // ways differ only in how the scene comes into being.
        builder.Bundle("levels").AddScene("Level", Level.Build);
        builder.Write(game.Host.DataFolder);
        PackagedData.Initialize(game.Host.DataFolder);
        PackagedData.OpenBundle("AssetBundles/levels");
        game.StepFrames(2);

        var level = Open(game, way);
        game.Step(0.5);
        level.Fighter.SetTrigger(Strike);
        level.Lamp.Material!.Color = new Color(1f, 0.2f, 0f);
        level.Lift.T = 0.4f;
        // The transition is set to 0.5 and only 0.25 passes, so the save is taken while it is
        // still running. The next assertion guards this, since a save between transitions would
        // test much less.
        game.Step(0.25);
        Assert.True(level.Fighter.animator!.IsInTransition(0));
        var saved = new SavedLevel();
        // One entry for each identifier from 1 to 6. The lift's own ControlledTransform gets no
        // identifier in Build and isn't among them.
        Assert.Equal(6, saved.Count);
        // Recorded after saving, so both series start from the same moment: sample i lies (i + 1)
        // * 0.1 seconds after the save.
        var unbroken = Watch(game, level);

        // Reopening also replaces the Level, because the old one still refers to the objects of
        // the previous scene.
        if (way == Return.ToLivingScene) level.Spoil();
        else level = Open(game, way);
        // Lets the disturbed or new scene run on by itself, so that the load has to replace a
        // state that is really different.
        game.Step(0.3);
        saved.Load();
        var loaded = Watch(game, level);
        // Samples are compared pairwise, and the message gives the index, which shows whether the
        // runs differ at once or drift apart later.
        for (var i = 0; i < unbroken.Count; i++) Assert.True(unbroken[i].IsLike(loaded[i]), $"{i}: {unbroken[i]} became {loaded[i]}");
        Assert.DoesNotContain(game.Log, entry => entry.Level >= LogLevel.Warning);
    }

    [Fact]
    public void Loading_a_damaged_save_causes_no_exception()
    {
        using var game = new SteppedGame();
        Scenes.Build("Level", Level.Build);
        game.Step(0.3);
        new Level().Lamp.Material!.Color = Color.Black;
        // The fixed seed makes the sequence of random numbers the same in each run, so that a
        // failure can be repeated.
        var random = new Random(9);
        for (var i = 0; i < 300; i++)
        {
            // Saves anew in each round, so the state left by earlier damage is saved, damaged and
            // loaded again.
            var saved = new SavedLevel();
            saved.Damage(random);
            // Damaged data may end a read early, so the check for complete reading is off. Load
            // still checks that no object reads beyond its own range.
            saved.Load(isWhole: false);
            game.StepFrames(2);
        }

        // An exception thrown directly would fail the test anyway. This finds those that were
        // caught and only logged.
        Assert.DoesNotContain(game.Log, entry => entry.Message.Contains("Exception", StringComparison.Ordinal));
    }

    /// <summary>
    /// Opens the level in the chosen way. ToLivingScene also builds it in code, as it differs only
    /// in what happens before loading.
    /// </summary>
    private static Level Open(SteppedGame game, Return way)
    {
        if (way == Return.ToSceneFromBundle) Scenes.Load("Level");
        else Scenes.Build("Level", Level.Build);
        game.StepFrames(10);
        return new Level();
    }

    /// <summary>
    /// Takes 20 samples, 0.1 seconds apart, and thereby advances the game by two seconds.
    /// </summary>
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
    /// What is compared of the level at one moment.
    /// </summary>
    private readonly record struct Look(int State, float StateTime, Vector3 Walker, float WalkerTime, int Sparks, Vector3 OldestSpark,
        Color Lamp, Vector3 Lift)
    {
        /// <summary>
        /// The tolerances allow for small timing differences, such as one spark more or less. The
        /// state must be equal, and the lift has no tolerance added here. Red and green are enough
        /// for the lamp: the test's colour (1, 0.2, 0) and the black from Spoil differ by 1.2 in
        /// their sum, far above 0.01.
        /// </summary>
        public bool IsLike(in Look other) =>
            State == other.State && Math.Abs(StateTime - other.StateTime) < 0.03f && Vector3.Distance(Walker, other.Walker) < 0.05f
                && Math.Abs(WalkerTime - other.WalkerTime) < 0.03f
            && Math.Abs(Sparks - other.Sparks) <= 1 && Vector3.Distance(OldestSpark, other.OldestSpark) < 0.1f
            && Math.Abs(Lamp.r - other.Lamp.r) + Math.Abs(Lamp.g - other.Lamp.g) < 0.01f && Lift == other.Lift;
    }

    /// <summary>
    /// Public because a public test method takes it as a parameter.
    /// </summary>
    public enum Return
    {
        ToLivingScene,
        ToSceneInCode,
        ToSceneFromBundle,
    }

    /// <summary>Gives access to the active level's objects by identifier.</summary>
    private sealed class Level
    {
        /// <summary>
        /// The numbers must match those given in Build. Get can return null, and the suppressed
        /// warning means that a missing object shows up only at its first use.
        /// </summary>
        public ControlledAnimator Fighter { get; } = IdentifiableManager.Get<ControlledAnimator>(1)!;
        public ControlledTransform Walker { get; } = IdentifiableManager.Get<ControlledTransform>(2)!;
        public ControlledParticleSystem Fire { get; } = IdentifiableManager.Get<ControlledParticleSystem>(4)!;
        public ControlledMeshRenderer Lamp { get; } = IdentifiableManager.Get<ControlledMeshRenderer>(5)!;
        public MoveInterpolatable Lift { get; } = IdentifiableManager.Get<MoveInterpolatable>(6)!;

        public static void Build()
        {
            var fighting = new AnimatorController("Fighter").Trigger("Strike");
            var body = fighting.Layer("Body");
            body.State("Idle").To(body.State("Attack")).When("Strike").Over(0.5f);
            Animate(1, new SceneObject("Fighter"), fighting);

            // The walker is moved by its root motion, through its rigid body.
            var walking = new AnimatorController("Walker");
            walking.Layer("Body").State("Walk", new AnimationClip("Walk", 1f, loops: true).Travel(new Vector3(0f, 0f, 2f)));
            var walker = Make<ControlledTransform>(2, new SceneObject("Walker"));
            walker.rigidbody = walker.Object.Add<RigidBody>();
            walker.allowRigidbodyInterpolation = true;
            walker.controlledAnimator = Animate(3, walker.Object, walking);
            walker.animatorInfluence = ControlledTransform.AnimatorTransformType.PositionAndRotation;

            var fire = Make<ControlledParticleSystem>(4, new SceneObject("Fire"));
            fire.particleSystem = fire.Object.Add<ParticleSystem>();
            // Longer than the time from opening to the last sample, so the sparks seen at the save
            // don't expire while they are compared.
            fire.particleSystem.StartLifetime = 10f;
            fire.stateMode = ControlledParticleSystemStateMode.StoreParticles;
            fire.storedParticleProperties = (ParticleProperty)8191;

            var lamp = Make<ControlledMeshRenderer>(5, new SceneObject("Lamp"));
            lamp.meshRenderer = lamp.Object.Add<MeshRenderer>();
            lamp.meshRenderer.SharedMaterial = new Material("Level/Paper");

            var lift = Make<MoveInterpolatable>(6, new SceneObject("Lift"));
            lift.controlledTransform = lift.Object.Add<ControlledTransform>();
            lift.destination = new BehaviourMoveTarget
            {
                type = MoveTarget.MoveTargetType.WorldPosition, positionVector = new Vector3(0f, 5f, 0f)
            };
            lift.origin.type = MoveTarget.MoveTargetType.WorldPosition;
        }

        /// <summary>
        /// Changes what Look samples in the running scene, so that a component which fails to
        /// restore its part is noticed.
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

        /// <summary>
        /// Needs at least one living spark, because it reads the first element of the array.
        /// </summary>
        public Look Look()
        {
            var sparks = new Particle[Fire.particleSystem!.ParticleCount];
            Fire.particleSystem.GetParticles(sparks);
            var fighter = Fighter.animator!.GetCurrentState(0);
            return new Look(
                fighter.NameHash, fighter.NormalizedTime, Walker.Position,
                Walker.controlledAnimator!.animator!.GetCurrentState(0).NormalizedTime,
                sparks.Length, sparks[0].Position, Lamp.meshRenderer!.Material!.Color, Lift.Transform.Position);
        }

        /// <summary>
        /// Identifiers must be unique within the level, as SavedLevel uses them as dictionary keys
        /// and a second equal one would throw.
        /// </summary>
        private static T Make<T>(short identifier, SceneObject thing) where T : StateBehaviour
        {
            var made = thing.Add<T>();
            made.Identifier = identifier;
            return made;
        }

        /// <summary>
        /// Puts the Animator and its ControlledAnimator on the same object, which for the walker
        /// already carries the ControlledTransform.
        /// </summary>
        private static ControlledAnimator Animate(short identifier, SceneObject character, AnimatorController controller)
        {
            character.Add<Animator>().Controller = controller;
            var animator = Make<ControlledAnimator>(identifier, character);
            animator.animator = character.Get<Animator>();
            return animator;
        }
    }
}
