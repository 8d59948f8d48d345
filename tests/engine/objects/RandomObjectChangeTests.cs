/*
 * Runs a seeded stress test of the component life cycle. For 400 frames the test adds actors and
 * scenes, while the actors' own callbacks change randomly picked actors through Act. Each callback
 * asserts that it came in a legal order, and after each frame CheckWorld compares the engine's
 * state with a fresh walk through the scenes. The test loop and the actors share a static list, a
 * random source and a calm flag, so a run must reset them before the next one starts.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>
/// Callbacks create, destroy, enable, disable, move and copy objects at random. The rules of their life cycle must still hold.
/// </summary>
public sealed class RandomObjectChangeTests
{
    /// <summary>
    /// Holds actors in the order of their construction. Destroyed actors stay in it, because the
    /// end of the test checks that they were torn down properly.
    /// </summary>
    private static readonly List<Actor> Everyone = [];
    /// <summary>
    /// The test loop and Act draw from the same source, so one callback more or less changes
    /// everything that follows under the same seed.
    /// </summary>
    private static RandomSource random = new(0);

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Component_callbacks_stay_in_order_during_random_object_changes(int seed)
    {
        using var game = new SteppedGame();
        // The list is static and would otherwise offer actors of the previous seed's game to Act.
        Everyone.Clear();
        random = new RandomSource(seed);
        Scenes.Build("Beside", () => { }, SceneLoadMode.Additive);
        for (var frame = 0; frame < 400; frame++)
        {
            for (var i = 0; i < 3; i++) new SceneObject("Actor").Add<Actor>();
            // Happens at frames 49, 99 and so on up to 399. The index shows that Range leaves out
            // its upper bound.
            if (frame % 50 == 49) Scenes.Active = Scenes.Open[random.Range(0, Scenes.Open.Count)];
            if (frame % 120 == 119)
                Scenes.Build($"Scene {frame}", () => new SceneObject("Actor").Add<Actor>(), random.Range(0, 2) == 0
                    ? SceneLoadMode.Single : SceneLoadMode.Additive);
            game.StepFrames(1);
            CheckWorld();
        }

        // Act may ask for a parent that lies below the object itself. The engine refuses this with
        // an error entry, so that message alone is tolerated.
        Assert.DoesNotContain(game.Log, entry => entry.Level == LogLevel.Error
            && !entry.Message.Contains("one of its descendants", StringComparison.Ordinal));
        Scenes.Build("End", () => { });
        // Kept objects live in a scene that Open does not list, so it is appended here and in
        // CheckWorld.
        foreach (var scene in Scenes.Open.Append(Scenes.Kept))
            foreach (var root in scene.Roots) root.Destroy();
        random = new RandomSource(seed);
        // Makes Act return at once, so that the last OnDisabled and OnDestroyed calls cannot
        // create actors that outlive the check below.
        Actor.IsCalm = true;
        game.StepFrames(2);
        Actor.IsCalm = false;
        // An actor whose OnCreated never ran is owed no OnDestroyed, so it only has to be gone.
        Assert.All(Everyone, actor => Assert.True(actor.IsGone && (!actor.Created || actor.Destroyed), actor.ToString()));
    }

    /// <summary>Compares the engine's incrementally updated lists with a search through all scenes.</summary>
    private static void CheckWorld()
    {
        var expected = new List<Actor>();
        // The order matters, because the lists are compared item by item: the active scene first,
        // then the other open scenes, then the kept one.
        foreach (var scene in new[] { Scenes.Active }.Concat(Scenes.Open.Where(scene => scene != Scenes.Active)).Append(Scenes.Kept))
        {
            var inScene = new List<Actor>();
            foreach (var root in scene.Roots) Walk(root, scene, true, Matrix4x4.Identity, inScene);
            // The walk yields parents before children, which differs from the order of the ids
            // once objects have new parents.
            expected.AddRange(inScene.OrderBy(actor => actor.InstanceId));
        }

        var found = new List<Actor>();
        SceneObject.FindAll(found);
        Assert.Equal(expected, found);
    }

    /// <summary>
    /// Recomputes active state and world placement from the root down and compares them with what
    /// the engine reports. A root starts with an active parent and the identity matrix.
    /// </summary>
    private static void Walk(SceneObject at, Scene scene, bool parentActive, Matrix4x4 parent, List<Actor> active)
    {
        Assert.Same(scene, at.Scene);
        Assert.False(at.IsDestroyed);
        var isActive = parentActive && at.ActiveSelf;
        Assert.Equal(isActive, at.ActiveInHierarchy);
        var place = at.Transform;
        var world = parent * Matrix4x4.Placement(place.LocalPosition, place.LocalRotation, place.LocalScale);
        // Multiplying matrices down a chain of parents accumulates rounding errors, hence the
        // tolerance.
        Assert.True(Vector3.Distance(world.Position, place.Position) < 0.01f, $"{place.Position} should be {world.Position}");
        foreach (var actor in at.Components.OfType<Actor>())
        {
            Assert.Equal(isActive && actor.Enabled, actor.Runs);
            // A disabled actor on an active object still belongs in the list. Enabled only decides
            // whether it runs.
            if (isActive) active.Add(actor);
        }

        foreach (var child in place.Children)
        {
            Assert.Same(place, child.Parent);
            Walk(child.Object, scene, isActive, world, active);
        }
    }

    private sealed class Actor : Component
    {
        private bool started;
        /// <summary>
        /// Differs from any frame count of zero or more, so the first OnFrame passes its check for
        /// a repeated frame.
        /// </summary>
        private int lastFrame = -1;

        public Actor() => Everyone.Add(this);

        public static bool IsCalm { get; set; }
        public bool Created { get; private set; }
        public bool Runs { get; private set; }
        public bool Destroyed { get; private set; }

        protected internal override void OnCreated()
        {
            Assert.False(Created || Destroyed);
            // State is updated before Act in each callback, because Act may pick this same actor
            // and cause further callbacks inside this one.
            Created = true;
            Act();
        }

        protected internal override void OnEnabled()
        {
            Assert.True(Created && !Runs && !Destroyed);
            Runs = true;
            Act();
        }

        protected internal override void OnStart()
        {
            Assert.True(Runs && !started);
            started = true;
            Act();
        }

        protected internal override void OnPhysicsStep()
        {
            Assert.True(Runs && started && this.Exists());
            Transform.LocalPosition += Vector3.Right * 0.01f;
            Act();
        }

        protected internal override void OnFrame()
        {
            Assert.True(Runs && started && this.Exists() && lastFrame != Time.FrameCount);
            lastFrame = Time.FrameCount;
            Act();
        }

        protected internal override void OnAfterFrame()
        {
            Assert.True(Runs && started && this.Exists());
            Act();
        }

        protected internal override void OnDisabled()
        {
            // Does not ask for started, since an actor can be disabled before its first OnStart.
            Assert.True(Runs);
            Runs = false;
            Act();
        }

        protected internal override void OnDestroyed()
        {
            // Runs must already be false, so an enabled actor has to get OnDisabled first.
            Assert.True(Created && !Runs && !Destroyed);
            Destroyed = true;
            Act();
        }

        private void Act()
        {
            // One call in twelve goes on. While calm, no random number is drawn.
            if (IsCalm || random.Range(0, 12) != 0) return;
            // Picks among the newest 200 actors. With 1000 in the list, the index lies between 800
            // and 999.
            var other = Everyone[random.Range(Math.Max(0, Everyone.Count - 200), Everyone.Count)];
            if (other.IsGone || other.Object.IsGone || !other.Object.IsAwake) return;
            switch (random.Range(0, 11))
            {
                case 0:
                    other.Object.Destroy();
                    break;
                case 1:
                    other.Destroy();
                    break;
                case 2 or 3:
                    other.Object.SetActive(!other.Object.ActiveSelf);
                    break;
                case 4 or 5:
                    other.Enabled = !other.Enabled;
                    break;
                case 6 or 7:
                    // Drawn from the whole list, so it may be the same actor or one below it.
                    var third = Everyone[random.Range(0, Everyone.Count)];
                    if (third.IsGone || !third.Object.IsAwake) return;
                    other.Transform.SetParent(random.Range(0, 3) == 0 ? null : third.Transform, random.Range(0, 2) == 0);
                    break;
                case 8:
                    new SceneObject("Actor").Add<Actor>();
                    break;
                // Both limits curb growth, as copies can be copied again. From 4000 actors on, the
                // guard fails and a 9 goes to the default case, together with 10.
                case 9 when Everyone.Count < 4000:
                    if (other.Transform.ChildCount < 3) other.Object.Copy();
                    break;
                default:
                    if (other.Transform.Parent is null) Scenes.Keep(other.Object);
                    break;
            }
        }
    }
}
