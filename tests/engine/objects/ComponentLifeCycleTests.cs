/*
 * Checks when components receive their callbacks: on creation, in scenes under construction, when
 * switched on and off, copied or destroyed, and when a callback throws. Write makes an object with
 * a Diary, whose callbacks all go through Note. Note adds a line with the object's name to the
 * shared list and then runs the action that a test has set with Act, so tests can interfere in the
 * middle of a phase. Stepping the game drives the frame callbacks, and the tests then compare the
 * collected lines, often through Of.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class ComponentLifeCycleTests : IDisposable
{
    private readonly SteppedGame game = new();
    /// <summary>
    /// All diaries made by Write share this list, so it shows the order across objects as well. The
    /// test framework creates a new instance for each test, so it starts empty.
    /// </summary>
    private readonly List<string> lines = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void Component_callbacks_are_called_in_a_fixed_order_from_creation_to_destruction()
    {
        var diary = Write("Hero");
        game.StepFrames(1);
        // Because the component is already off when its object is destroyed, "disabled" is written
        // once and not again during destruction.
        diary.Enabled = false;
        diary.Object.Destroy();
        Assert.False(diary.Exists());
        game.StepFrames(1);
        Assert.Equal(["created", "enabled", "start", "step", "frame", "after", "disabled", "destroyed"], Of("Hero"));
    }

    [Fact]
    public void All_components_of_a_scene_are_created_before_any_component_starts()
    {
        // Callbacks wait until the build function has returned, which is why the list is still
        // empty at its end.
        game.Build(() =>
        {
            var parent = Write("Parent");
            Write("Child", parent.Transform);
            Write("Dozing", parent.Transform).Enabled = false;
            Write("Sleeping", parent.Transform).Object.SetActive(false);
            Assert.Empty(lines);
            return parent;
        });
        // A disabled component is created but not enabled, while an inactive object gets neither
        // callback, so "Sleeping" is missing.
        Assert.Equal(["Parent created", "Child created", "Dozing created", "Parent enabled", "Child enabled"], lines);
        lines.Clear();
        game.StepFrames(1);
        Assert.Equal(["Parent start", "Child start"], lines.Take(2));
    }

    [Fact]
    public void Object_that_deactivates_itself_during_its_creation_does_not_start()
    {
        game.Build(() =>
        {
            var parent = Write("Parent");
            // The parent switches itself off before the child's turn. The child is still created,
            // but nothing is enabled, and two frames later nothing has started.
            parent.Act("created", () => parent.Object.SetActive(false));
            return Write("Child", parent.Transform);
        });
        game.StepFrames(2);
        Assert.Equal(["Parent created", "Child created"], lines);
    }

    [Fact]
    public void Copied_component_can_be_changed_before_it_starts()
    {
        // The copy has received OnCreated by the time Copy returns, but OnStart waits for the next
        // frame. A value set in between is therefore the one that OnStart sees.
        var copy = Write("Original").Copy();
        Assert.True(copy.HasBeenCreated);
        copy.Mood = "cheerful";
        game.StepFrames(1);
        Assert.Equal("cheerful", copy.MoodAtStart);
    }

    [Fact]
    public void Component_search_during_scene_creation_finds_all_components()
    {
        var found = new List<Diary>();
        game.Build(() =>
        {
            var owner = Write("Owner");
            // The search runs while the scene is still being created, and the owner comes first.
            // The entries behind it must be found nevertheless.
            owner.Act("created", () => SceneObject.FindAll(found));
            for (var i = 0; i < 3; i++)
            {
                var entry = Write("Entry");
                // Each entry switches itself off in OnStart, so it must not receive OnFrame later
                // in the same frame.
                entry.Act("start", () => entry.Object.SetActive(false));
            }

            return owner;
        });
        game.StepFrames(1);
        Assert.Equal(["Owner", "Entry", "Entry", "Entry"], found.Select(diary => diary.Name));
        Assert.Single(Of("Owner"), "frame");
        Assert.DoesNotContain("frame", Of("Entry"));
    }

    [Fact]
    public void Destroyed_object_is_removed_at_the_end_of_the_frame()
    {
        var parent = Write("Parent");
        var children = new[] { Write("A", parent.Transform), Write("B", parent.Transform) };
        var place = children[0].Transform;
        var gone = children[0].Object;
        game.StepFrames(1);
        lines.Clear();

        Diary? added = null;
        parent.Act("frame", () =>
        {
            // Replaces the running action with an empty one, so that it does its work once.
            parent.Act("frame", () => { });
            foreach (var child in children) child.Object.Destroy();
            added = Write("C", parent.Transform);
            // The two destroyed children stay attached until the end of the frame, so with the new
            // one there are three. They can still be read, but searches by name skip them at once.
            Assert.Equal(3, parent.Transform.ChildCount);
            Assert.Equal("A", children[0].Name);
            Assert.Null(SceneObject.Find("A"));
            Assert.Null(parent.Transform.Find("B"));
        });
        game.StepFrames(1);
        // Exceptions in callbacks go to the log and don't reach the test. This check is what makes
        // a failed assertion inside the action above visible.
        Assert.Empty(game.Log);
        Assert.Same(added!.Transform, Assert.Single(parent.Transform.Children));
        // The children were destroyed during the parent's OnFrame, before their own turn, so
        // "frame" and "after" are missing.
        Assert.Equal(["step", "disabled", "destroyed"], Of("A"));

        // Destroyed components can still be compared and hashed, but using them to access other objects throws an exception.
        Assert.Equal(2, new HashSet<Diary>(children).Count);
        Assert.Throws<ObjectDisposedException>(() => children[0].Transform);
        Assert.Throws<ObjectDisposedException>(() => children[0].Object);
        Assert.Throws<ObjectDisposedException>(() => gone.Add<Diary>());
        Assert.Throws<ObjectDisposedException>(() => place.Position);
    }

    [Fact]
    public void Destroyed_component_can_be_replaced_in_the_same_frame()
    {
        var first = Write("Door");
        first.Destroy();
        // A destroyed component is skipped by Get immediately, though its object lives on. The end
        // of the frame must then remove the first component and leave its replacement alone.
        Assert.Null(first.Object.Get<Diary>());
        var second = first.Object.Add<Diary>();
        Assert.Same(second, first.Object.Get<Diary>());
        game.StepFrames(1);
        Assert.True(second.Exists() && second.HasBeenCreated);
        Assert.Same(second, second.Object.Get<Diary>());
    }

    [Fact]
    public void Object_that_was_never_active_gets_no_callbacks_when_destroyed()
    {
        // Built by hand, because Write would activate the object at its end and thereby trigger
        // the callbacks.
        var sleeper = new SceneObject("Sleeper");
        sleeper.SetActive(false);
        var diary = sleeper.Add<Diary>();
        diary.Lines = lines;
        sleeper.Destroy();
        game.StepFrames(2);
        Assert.Empty(lines);
        Assert.False(sleeper.Exists());
    }

    [Fact]
    public void Object_destroyed_during_the_removal_of_another_object_is_also_removed()
    {
        var chain = Enumerable.Range(0, 4).Select(i => Write($"Link {i}")).ToArray();
        for (var i = 0; i < 3; i++)
        {
            // Each action needs its own variable. Had it used i directly, it would read 3 after
            // the loop and reach past the end of the chain.
            var next = chain[i + 1];
            chain[i].Act("destroyed", () => next.Object.Destroy());
        }

        chain[0].Object.Destroy();
        // One frame must be enough for all four links, so the removal has to go on with objects
        // that are destroyed while it runs.
        game.StepFrames(1);
        Assert.Empty(Scenes.Active.Roots);
    }

    [Fact]
    public void Objects_can_be_copied_and_destroyed_during_a_component_callback()
    {
        var all = Enumerable.Range(0, 6).Select(i => Write($"{i}")).ToArray();
        game.StepFrames(1);
        lines.Clear();
        // Changes the set of components while the engine is going through it: two are destroyed,
        // one is copied, one gets a new parent and one is switched off and on.
        all[2].Act("step", () =>
        {
            all[2].Object.Destroy();
            all[3].Object.Destroy();
            var copy = all[4].Copy();
            (copy.Name, copy.Lines) = ("Copy", lines);
            all[5].Transform.SetParent(all[0].Transform);
            all[1].Enabled = false;
            all[1].Enabled = true;
        });
        game.StepFrames(1);
        // Number 3 was destroyed before its turn. Number 1 doesn't step twice although it was
        // enabled again, and the copy doesn't join the running phase. It takes part from OnFrame
        // on.
        Assert.Equal(["0 step", "1 step", "2 step", "4 step", "5 step"],
            lines.Where(line => line.EndsWith("step", StringComparison.Ordinal)));
        Assert.Contains("Copy frame", lines);
    }

    [Fact]
    public void Exception_in_a_component_does_not_stop_other_components()
    {
        var all = Enumerable.Range(0, 3).Select(i => Write($"{i}")).ToArray();
        all[1].Act("frame", () => throw new InvalidOperationException("This is a test exception."));
        game.StepFrames(5);
        // The diary writes its line before its action throws, so the failing component has five
        // lines too. Its five exceptions must leave a single entry in the log.
        Assert.Equal([5, 5, 5], all.Select(diary => Of(diary.Name).Count(line => line == "frame")));
        Assert.Same(all[1], Assert.Single(game.Log).Context);
    }

    [Fact]
    public void Start_callback_of_a_disabled_component_runs_when_it_is_enabled()
    {
        var diary = Write("Late");
        diary.Enabled = false;
        game.StepFrames(2);
        // OnStart is still owed after two frames in the disabled state. Once enabled, the
        // component catches up on it before its first step.
        Assert.Equal(["created", "enabled", "disabled"], Of("Late"));
        diary.Enabled = true;
        game.StepFrames(1);
        Assert.Equal(["enabled", "start", "step", "frame", "after"], Of("Late").Skip(3));
    }

    [Fact]
    public void Components_are_updated_in_order_of_creation()
    {
        var all = Enumerable.Range(0, 3).Select(i => Write($"{i}")).ToArray();
        foreach (var diary in all) diary.Object.SetActive(false);
        // Activating in reverse would show up in the lines if the order of updates depended on
        // activation.
        foreach (var diary in all.Reverse()) diary.Object.SetActive(true);
        game.StepFrames(1);
        foreach (var phase in new[] { "start", "step", "frame", "after" })
            Assert.Equal(["0", "1", "2"], lines.Where(line => line.EndsWith($" {phase}", StringComparison.Ordinal))
                .Select(line => line.Split(' ')[0]));
    }

    [Fact]
    public void Component_receives_only_the_callbacks_that_it_overrides()
    {
        Assert.Equal(Callbacks.ImmediateDraw, CallbackMap.Of(typeof(Painter)));
        // The override inherited from Painter counts as well, so the derived class has both flags.
        Assert.Equal(Callbacks.ImmediateDraw | Callbacks.AudioFilter, CallbackMap.Of(typeof(SingingPainter)));
    }

    /// <summary>
    /// Makes an object whose diary writes into the shared list from its first callback on. On an
    /// active object outside a scene build, Add would call OnCreated before Lines is set, so the
    /// object is put to sleep for that moment. During a build or under an inactive parent, the
    /// callbacks wait anyway and the object is left as it is.
    /// </summary>
    private Diary Write(string name, Transform? parent = null)
    {
        var sceneObject = new SceneObject(name);
        sceneObject.Transform.SetParent(parent);
        var sleeps = sceneObject.ActiveInHierarchy && sceneObject.IsAwake;
        if (sleeps) sceneObject.SetActive(false);
        var diary = sceneObject.Add<Diary>();
        diary.Lines = lines;
        if (sleeps) sceneObject.SetActive(true);
        return diary;
    }

    /// <summary>
    /// Returns the callbacks of one object in order, without its name: "Hero start" becomes
    /// "start". The space in the prefix keeps "A" from matching a longer name that begins with it.
    /// </summary>
    private IEnumerable<string> Of(string name) =>
        lines.Where(line => line.StartsWith($"{name} ", StringComparison.Ordinal)).Select(line => line[(name.Length + 1)..]);

    private class Painter : Component
    {
        protected internal override void OnImmediateDraw()
        {
        }

        // In spite of its name, this isn't the engine's callback, because it has a parameter.
        public void OnFrame(int number) => Name = $"{number}";
    }

    private sealed class SingingPainter : Painter
    {
        protected internal override void OnAudioFilterRead(float[] samples, int channels)
        {
        }
    }

    private sealed class Diary : Component
    {
        /// <summary>
        /// Holds at most one action per callback, under the same word that Note writes. Setting
        /// another one replaces it.
        /// </summary>
        private readonly Dictionary<string, Action> acts = [];

        /// <summary>
        /// May be null, for example before a test assigns it, and Note then writes nothing but
        /// still runs the action.
        /// </summary>
        [NotSerialized] public List<string>? Lines;
        [NotSerialized] public string Mood = "";

        public bool HasBeenCreated { get; private set; }
        public string MoodAtStart { get; private set; } = "";

        /// <summary>Sets an action for one of the component's callbacks.</summary>
        public void Act(string callback, Action act) => acts[callback] = act;

        protected internal override void OnCreated()
        {
            HasBeenCreated = true;
            Note("created");
        }

        protected internal override void OnEnabled() => Note("enabled");

        protected internal override void OnStart()
        {
            MoodAtStart = Mood;
            Note("start");
        }

        protected internal override void OnPhysicsStep() => Note("step");
        protected internal override void OnFrame() => Note("frame");
        protected internal override void OnAfterFrame() => Note("after");
        protected internal override void OnDisabled() => Note("disabled");
        protected internal override void OnDestroyed() => Note("destroyed");

        private void Note(string callback)
        {
            // The line comes first, so it is kept even if the action throws or destroys the
            // object.
            Lines?.Add($"{Name} {callback}");
            if (acts.TryGetValue(callback, out var act)) act();
        }
    }
}
