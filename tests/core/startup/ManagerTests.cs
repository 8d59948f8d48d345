using System.Linq;
using Assets.Scripts.Configuration;
using Engine;
using QuenbyCore.Managers;
using QuenbyCore.Managers.ObjectPool;
using QuenbyCore.ProjectSettings;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Startup;

public sealed class ManagerTests
{
    [Fact]
    public void Managers_are_created_only_if_the_settings_enable_them()
    {
        using var built = new BuiltGame();
        built.Run<ManagerInitializer>();
        built.Builder.Resources.Add("Storage/ManagerSettings.useQuenbyManagers", new TextAsset("1"));
        built.Builder.Resources.Add("MainManager/MainManager", new MainManager { managerList = [new ObjectPoolManager()] });
        built.Launch();
        Assert.True(ManagerSettings.UseQuenbyManagers);
        Assert.NotNull(MainManager.Instance!.GetManager<ObjectPoolManager>());
        Assert.Null(MainManager.Instance.GetManager<Manager>());
        var second = new MainManager();
        second.Initialize();
        Assert.False(second.Exists());
        Assert.DoesNotContain(built.Game.Log, entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Object_released_to_a_pool_cannot_be_reused_before_the_next_frame()
    {
        using var game = StartPools();
        var template = MakeTemplate();
        var first = template.Fetch()!;
        Assert.True(first.Release());
        var second = template.Fetch()!;
        Assert.NotSame(first, second);
        game.StepFrames(1);
        Assert.False(first.ActiveSelf);
        var again = template.Fetch(new Vector3(1f, 2f, 3f), Quaternion.Identity, useWorldSpace: true, parent: null)!;
        Assert.Same(first, again);
        Assert.True(again.ActiveInHierarchy && again.Transform.Position == new Vector3(1f, 2f, 3f));
        Assert.False(new SceneObject("Stranger").Release());
    }

    [Fact]
    public void Pool_never_returns_a_destroyed_object()
    {
        using var game = StartPools();
        var template = MakeTemplate();
        SceneObject first = template.Fetch()!, second = template.Fetch()!;
        first.Release();
        second.Release();
        game.StepFrames(1);
        Assert.True(second.Release());
        game.StepFrames(1);
        first.Destroy();
        Assert.Same(second, template.Fetch());
        Assert.True(template.Fetch().Exists());
    }

    [Fact]
    public void Object_placed_in_a_scene_can_be_reused_through_a_pool()
    {
        using var game = StartPools();
        var template = MakeTemplate();
        var placed = new SceneObject("Placed").Add<Releasing>();
        placed.OriginalObject = template;
        placed.Other = template.Fetch();
        placed.Release();
        game.StepFrames(2);
        Assert.False(placed.Object.ActiveSelf || placed.Other!.ActiveSelf);
        Assert.Equal([placed.Other, placed.Object], new[] { template.Fetch()!, template.Fetch()! });
        ObjectPoolManager.ClearAll();
        Assert.False(placed.Exists());
    }

    [Fact]
    public void Preloading_a_pool_twice_creates_no_unnecessary_objects()
    {
        using var game = new SteppedGame();
        var template = MakeTemplate();
        var list = new TemplateObjectPoolPreloader { objectsToPreload = [new(template, 3), new(template, 5)] };
        new MainManager { managerList = [new ObjectPoolManager { preloaders = [list] }] }.Initialize();
        Assert.Equal(5, Scenes.Active.Roots.Concat(CopiesOf(template)).Distinct()
            .Count(root => root.Name == template.Name && root != template));
    }

    [Fact]
    public void Component_can_override_a_value_of_the_active_configuration()
    {
        using var game = new SteppedGame();
        var backend = new ConfigurationBackend();
        foreach (var name in new[] { "Development", "Release" })
            backend.configurations.Add(new Configuration { Uid = backend.GenerateUid(), Name = name });
        backend.SetActiveConfiguration(2);
        backend.SetActiveConfiguration(7);
        backend.SetDefaultConfiguration(1);
        new MainManager { managerList = [new ConfigurationManager { configurationStorage = backend }] }.Initialize();

        var speeds = new ConfigurationBackendInt();
        speeds.SetValue(1, 3);
        speeds.AddConfigurationValue(2);
        var speed = new ConfigurationInt { Storage = speeds };
        Assert.Equal(3, (int)speed);
        speed.SetValue(8);
        Assert.Equal((3, 8, "INT"), (speeds.GetValue(1), speeds.GetValue(2), speeds.FetchType()));
        ConfigurationInt own = 5;
        Assert.Equal(5, own.GetValue());
        own.UseCustomValue = false;
        Assert.Equal(0, own.GetValue());
        Assert.Equal([1, 2], speeds.Copy().GetConfigurationUids());
    }

    private static SteppedGame StartPools()
    {
        var game = new SteppedGame();
        new MainManager { managerList = [new ObjectPoolManager()] }.Initialize();
        return game;
    }

    private static SceneObject MakeTemplate() => new("Coin");

    private static SceneObject[] CopiesOf(SceneObject template)
    {
        var copies = new SceneObject[5];
        for (var i = 0; i < copies.Length; i++) copies[i] = template.Fetch()!;
        return copies;
    }

    private sealed class Releasing : PoolableObject
    {
        public SceneObject? Other { get; set; }
        public override void OnRelease() => Other.Release();
    }
}
