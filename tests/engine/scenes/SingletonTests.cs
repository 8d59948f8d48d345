using System;
using System.Linq;
using System.Threading.Tasks;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class SingletonTests : IDisposable
{
    private readonly SteppedGame game = new();

    public SingletonTests()
    {
        Scenes.Loaded += static (scene, _) => Scenes.Active = scene;
        Scenes.Build("Level", () => { });
    }

    public void Dispose()
    {
        Clock.Template = null;
        game.Dispose();
    }

    /// <summary>
    /// During a level change, the load screen still exists for a while when the new level appears. The level must not use the load screen's
    /// manager, because this manager is removed with the load screen.
    /// </summary>
    [Fact]
    public void New_level_does_not_use_the_manager_of_the_loading_screen()
    {
        var first = Registry.Instance;
        Assert.Same(first, Registry.Instance);
        Scenes.Build("Load screen", () => { });
        Assert.False(first.Exists());
        var between = Registry.Instance;

        game.Offer("Next level", () => new SceneObject("Placed by hand").Add<Registry>());
        Scenes.Load("Next level", SceneLoadMode.Additive);
        game.StepFrames(1);
        var next = Registry.Instance;
        Assert.Equal("Placed by hand", next.Name);
        Scenes.Unload(Scenes.Get("Load screen")!);
        game.StepFrames(2);
        Assert.False(between.Exists());
        Assert.Same(next, Registry.Instance);
        Assert.Equal(1, next.SetUps);
        Assert.Same(next.Transform.Parent!.Object, Scenes.Active.Roots.Single(root => root.Name == "Managers (Scene)"));
    }

    [Fact]
    public void Scene_that_becomes_active_again_uses_its_previous_manager()
    {
        var level = Scenes.Active;
        var first = Registry.Instance;
        Scenes.Build("Aside", () => { }, SceneLoadMode.Additive);
        Assert.NotSame(first, Registry.Instance);
        Scenes.Active = level;
        Assert.Same(first, Registry.Instance);
        Assert.Equal(1, first.SetUps);
    }

    [Fact]
    public void Second_manager_of_the_same_type_destroys_itself()
    {
        var first = Registry.Instance;
        var second = new SceneObject("Second").Add<Registry>();
        game.StepFrames(1);
        Assert.True(first.Exists());
        Assert.False(second.Exists());
    }

    [Fact]
    public void Persistent_manager_survives_scene_changes()
    {
        var clock = Clock.Instance!;
        Scenes.Build("Next", () => { });
        Assert.Same(clock, Clock.Instance);
        Assert.Equal("Managers (Persistent)", clock.Transform.Parent!.Name);
    }

    [Fact]
    public void Persistent_manager_survives_even_if_its_parent_belongs_to_the_old_scene()
    {
        Scenes.Build("Start", static () => new SceneObject("Managers (Persistent)"));
        var clock = Clock.Instance;
        Scenes.Build("Level", static () => { });
        Assert.True(clock.Exists());
    }

    [Fact]
    public void Manager_is_created_as_soon_as_its_template_is_loaded()
    {
        var template = new TaskCompletionSource<Clock?>();
        Clock.Template = template.Task;
        Assert.Null(Clock.Instance);
        Assert.Null(Clock.Instance);
        template.SetResult(new SceneObject("From template").Add<Clock>());
        Assert.Equal("From template", Clock.Instance!.Name);
        Clock.Instance.Object.Destroy();
        Clock.Template = Task.FromResult<Clock?>(new SceneObject("Ready").Add<Clock>());
        Assert.Equal("Ready", Clock.Instance!.Name);
    }

    private sealed class Registry : Component
    {
        private static readonly SharedRoot Root = new("Managers (Scene)", perScene: true);

        private static readonly Singleton<Registry> Single = new(perScene: true, static registry =>
        {
            registry.SetUps++;
            registry.Transform.SetParent(Root.Transform);
        });

        public static Registry Instance => Single.Ensure()!;
        public int SetUps { get; private set; }

        protected internal override void OnStart()
        {
            if (!Single.Claim(this)) Destroy();
        }
    }

    private sealed class Clock : Component
    {
        private static readonly SharedRoot Root = new("Managers (Persistent)", perScene: false);

        private static readonly Singleton<Clock> Single = new(
            perScene: false,
            static clock => clock.Transform.SetParent(Root.Transform),
            static () => Template ?? Task.FromResult<Clock?>(new SceneObject("Clock").Add<Clock>()));

        public static Task<Clock?>? Template { get; set; }
        public static Clock? Instance => Single.Ensure();
    }
}
