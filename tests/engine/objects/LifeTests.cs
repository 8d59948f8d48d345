/*
 * Checks the callback order of a single component and of a scene that is built as a whole. The
 * nested Diary appends one word per callback to its list, without the object's name. In the scene
 * test, several diaries share one list, so the order across objects can be read from it.
 */
using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class LifeTests
{
    [Fact]
    public void A_component_lives_through_its_callbacks_in_order()
    {
        using var game = new SteppedGame();
        var diary = new SceneObject("Hero").Add<Diary>();
        game.StepFrames(1);
        // Destroying the object adds no second "disabled", since the component is already off.
        diary.Enabled = false;
        diary.Object.Destroy();
        Assert.False(diary.Exists());
        game.StepFrames(1);
        Assert.Equal(["created", "enabled", "start", "step", "frame", "after", "disabled", "destroyed"], diary.Lines);
    }

    [Fact]
    public void A_scene_creates_all_before_it_enables_any_and_starts_them_with_the_next_frame()
    {
        using var game = new SteppedGame();
        var lines = new List<string>();
        game.Build(() =>
        {
            var parent = new SceneObject("Parent");
            parent.Add<Diary>().Lines = lines;
            var child = new SceneObject("Child");
            child.Transform.SetParent(parent.Transform);
            child.Add<Diary>().Lines = lines;
            // This second diary keeps its own list, so its creation doesn't appear among the
            // shared lines.
            child.Add<Diary>().Enabled = false;
            var sleeper = new SceneObject("Sleeper");
            sleeper.SetActive(false);
            sleeper.Add<Diary>().Lines = lines;
            Assert.Empty(lines);
            return parent;
        });
        // The sleeper shares the list but adds nothing, because its object is inactive. The two
        // pairs come from parent and child.
        Assert.Equal(["created", "created", "enabled", "enabled"], lines);
        game.StepFrames(1);
        // The first four lines are those above, so the two at index 4 and 5 are the first of the
        // new frame.
        Assert.Equal(["start", "start"], lines.GetRange(4, 2));
    }

    private sealed class Diary : Component
    {
        /// <summary>
        /// Filled from the start, because OnCreated can run inside Add, before a caller could set a
        /// list.
        /// </summary>
        public List<string> Lines { get; set; } = [];
        protected internal override void OnCreated() => Lines.Add("created");
        protected internal override void OnEnabled() => Lines.Add("enabled");
        protected internal override void OnStart() => Lines.Add("start");
        protected internal override void OnPhysicsStep() => Lines.Add("step");
        protected internal override void OnFrame() => Lines.Add("frame");
        protected internal override void OnAfterFrame() => Lines.Add("after");
        protected internal override void OnDisabled() => Lines.Add("disabled");
        protected internal override void OnDestroyed() => Lines.Add("destroyed");
    }
}
