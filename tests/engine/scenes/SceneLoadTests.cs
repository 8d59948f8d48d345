using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class SceneLoadTests : IDisposable
{
    private readonly SteppedGame game = new();
    private readonly List<string> lines = [];

    public SceneLoadTests()
    {
        game.Offer("Meadow", () => new SceneObject("Sheep").Add<Diary>().Lines = lines);
        game.Offer("Curtain", () => new SceneObject("Rope").Add<Diary>().Lines = lines);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Old_scene_exists_until_the_new_one_is_activated()
    {
        Scenes.Load("Meadow");
        game.StepFrames(1);
        var sheep = SceneObject.Find("Sheep")!;
        lines.Clear();

        var load = Scenes.Load("Curtain");
        load.AllowActivation = false;
        game.StepFrames(10);
        Assert.Equal((0.9f, false), (load.Progress, load.IsDone));
        Assert.True(sheep.Exists());
        Assert.Null(SceneObject.Find("Rope"));
        Assert.Empty(lines);

        load.AllowActivation = true;
        game.StepFrames(1);
        Assert.Equal((1f, true, false), (load.Progress, load.IsDone, load.Failed));
        Assert.False(sheep.Exists());
        Assert.Equal(["Sheep destroyed in Meadow", "Rope created in Curtain", "Rope started in Curtain"], lines);
        Assert.Equal(["Curtain"], Scenes.Open.Select(scene => scene.Name));
    }

    [Fact]
    public void Objects_created_before_the_first_scene_are_destroyed_when_it_loads()
    {
        Scenes.Keep(new SceneObject("Hub"));
        var left = new SceneObject("Left");
        Scenes.Load("Meadow");
        Assert.True(left.Exists());
        game.StepFrames(1);
        Assert.False(left.Exists());
        Assert.NotNull(SceneObject.Find("Hub"));
    }

    [Fact]
    public void Additional_scene_can_be_made_active_before_its_objects_start()
    {
        Scenes.Build("Stage", () => { });
        Scenes.Loaded += (scene, _) => Scenes.Active = scene;
        Scenes.Load("Meadow", SceneLoadMode.Additive);
        game.StepFrames(1);
        Assert.Equal(["Sheep created in Stage", "Sheep started in Meadow"], lines);
        Assert.Equal(["Stage", "Meadow"], Scenes.Open.Select(scene => scene.Name));

        var unload = Scenes.Unload(Scenes.Active)!;
        Assert.False(unload.IsDone);
        game.StepFrames(1);
        Assert.True(unload.IsDone);
        Assert.Equal("Stage", Scenes.Active.Name);
        Assert.Null(Scenes.Get("Meadow"));
        Assert.Equal("Sheep destroyed in Meadow", lines[^1]);
    }

    [Fact]
    public void Loaded_scene_that_is_never_activated_does_not_block_other_scenes()
    {
        var forgotten = Scenes.Load("Meadow");
        forgotten.AllowActivation = false;
        game.StepFrames(2);
        var load = Scenes.Load("Curtain");
        game.StepFrames(1);
        Assert.True(load.IsDone);
        Assert.Equal("Curtain", Scenes.Active.Name);
    }

    [Fact]
    public void Loading_an_unknown_scene_fails_with_an_error_message()
    {
        var load = Scenes.Load("Atlantis");
        Assert.True(load is { IsDone: true, Failed: true });
        game.StepFrames(2);
        Assert.Contains("Atlantis", Assert.Single(game.Log).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void Old_scene_is_kept_if_creating_the_new_one_fails()
    {
        game.Offer("Broken", () =>
        {
            new SceneObject("Half").Add<Diary>().Lines = lines;
            throw new InvalidOperationException("This is a test exception.");
        });
        var load = Scenes.Load("Broken");
        game.StepFrames(2);
        Assert.True(load is { IsDone: true, Failed: true });
        Assert.Equal("Start", Scenes.Active.Name);
        Assert.Empty(lines);
        Assert.Single(game.Log);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Loading_progress_of_a_scene_never_decreases(bool fails)
    {
        game.Host.HasWorkers = true;
        var library = new Library(fails);
        Scenes.AddSource(library);
        var load = Scenes.Load("Library");
        load.AllowActivation = false;
        var progress = new List<float> { load.Progress };
        for (var clock = Stopwatch.StartNew(); load is { IsDone: false, Progress: < 0.9f } && clock.Elapsed.TotalSeconds < 20.0;)
        {
            game.StepFrames(1);
            progress.Add(load.Progress);
        }

        Assert.False(library.ReadOnMainThread);
        Assert.Equal(progress.Order(), progress);
        Assert.Equal(fails, load.Failed);
        Assert.Equal(fails ? 1 : 0, game.Log.Count);
        load.AllowActivation = true;
        game.StepFrames(1);
        Assert.Equal(fails ? 0 : 500, Scenes.Get("Library")?.Roots.Count ?? 0);
    }

    [Fact]
    public void Urgent_scene_load_completes_in_the_next_frame()
    {
        game.Host.HasWorkers = true;
        Scenes.AddSource(new Library(fails: false));
        var beside = Scenes.Load("Library", SceneLoadMode.Additive);
        beside.AllowActivation = false;
        Scenes.LoadAtOnce("Library");
        Scenes.LoadAtOnce("Meadow", SceneLoadMode.Additive);
        Scenes.LoadAtOnce("Atlantis");
        Assert.Equal("Start", Scenes.Active.Name);
        game.StepFrames(1);
        Assert.Equal(["Library", "Meadow"], Scenes.Open.Select(scene => scene.Name));
        Assert.Equal(500, Scenes.Active.Roots.Count);
        Assert.Equal(["Sheep created in Library", "Sheep started in Library"], lines);
        Assert.Contains("Atlantis", Assert.Single(game.Log).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void Objects_marked_to_be_kept_survive_a_scene_change()
    {
        var (keeper, child) = game.Build(() =>
        {
            var keeper = new SceneObject("Keeper");
            var child = new SceneObject("Child");
            child.Transform.SetParent(keeper.Transform);
            return (keeper, child);
        });
        Scenes.Keep(keeper);
        Scenes.Keep(keeper);
        Assert.Empty(game.Log);
        Scenes.Keep(child);
        Assert.Single(game.Log);
        Scenes.Load("Meadow");
        game.StepFrames(1);
        Assert.True(keeper.Exists() && child.Exists());
        Assert.Same(child, SceneObject.Find("Child"));
        Assert.DoesNotContain(keeper, Scenes.Open.SelectMany(scene => scene.Roots));

        // A child belongs to its parent's scene, and stays there when it is detached.
        keeper.Transform.SetParent(SceneObject.Find("Sheep")!.Transform);
        keeper.Transform.SetParent(null);
        Assert.Same(Scenes.Active, keeper.Scene);
        Assert.Same(Scenes.Active, child.Scene);
    }

    [Fact]
    public void Repeated_scene_changes_leak_no_memory()
    {
        var gone = new List<WeakReference>();
        for (var change = 0; change < 10; change++)
        {
            Scenes.Load(change % 2 == 0 ? "Meadow" : "Curtain");
            game.StepFrames(2);
            gone.Add(new WeakReference(Scenes.Active));
        }

        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Equal(1, gone.Count(scene => scene.IsAlive));
    }

    private sealed class Library(bool fails) : ISceneSource, ISceneContent
    {
        public bool ReadOnMainThread { get; private set; } = true;

        public ISceneContent? FindScene(string name) => name == "Library" ? this : null;

        public void Read()
        {
            ReadOnMainThread = MainThread.IsCurrent;
            if (fails) throw new InvalidDataException("This is a test exception.");
        }

        public IEnumerable<float> Make()
        {
            for (var i = 0; i < 500; i++)
            {
                _ = new SceneObject("Book");
                yield return i / 500f;
            }
        }
    }

    private sealed class Diary : Component
    {
        public List<string> Lines { get; set; } = [];
        protected internal override void OnCreated() => Note("created");
        protected internal override void OnStart() => Note("started");
        protected internal override void OnDestroyed() => Note("destroyed");
        private void Note(string what) => Lines.Add($"{Name} {what} in {Scenes.Active}");
    }
}
