using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Platforms.Android;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Startup;

public sealed class StartUpTests : IDisposable
{
    private static readonly List<string> Diary = [];
    private readonly BuiltGame built = new();

    public StartUpTests() => Diary.Clear();

    public void Dispose() => built.Dispose();

    [Fact]
    public void Start_up_opens_the_first_scene()
    {
        var shared = built.Map("common");
        built.Builder.Bundle("common").AddTemplate("Coin", () => new SceneObject("Coin"));
        built.Builder.Bundle("levels").AddScene("Level", () => new SceneObject("Hero"));
        built.Data.applicationStartTarget = new SceneMapping("Start", built.Map("levels", shared)) { Name = "Level" };
        built.Run<AndroidFileSystemInitializer>();
        built.Run<PackagedDataHandlerSupplier>();
        built.Run<LateStep>();
        built.Run<NoteStep>();
        built.Launch();
        Assert.Equal(["late begins"], Diary);
        Assert.False(AssetManager.IsInitialized);

        built.Game.StepFrames(10);
        Assert.Equal(["late begins", "late ends", "note"], Diary);
        Assert.True(AssetManager.IsInitialized);
        Assert.Equal(("Level", "Hero"), (Scenes.Active.Name, Assert.Single(Scenes.Active.Roots).Name));
        Assert.True(shared.Equals(AssetManager.GetAssetBundle("COMMON")) && AssetManager.GetAssetBundle("Common")!.IsLoaded);
        Assert.DoesNotContain(built.Game.Log, entry => entry.Level == LogLevel.Error);
        Assert.Throws<InvalidOperationException>(() => AssetManager.Data.AssetHandler = null);
    }

    [Fact]
    public void Failed_start_up_step_does_not_prevent_the_game_from_starting()
    {
        built.Run<PackagedDataHandlerSupplier>();
        built.Run<ThrowingStep>();
        built.Run<NamelessStep>();
        built.Run<Component>();
        built.Run("Nowhere.Step, Nowhere");
        built.Run<NoteStep>(enabled: false);
        built.Builder.Bundle("levels").AddScene("Level", () => new SceneObject("Hero"));
        built.Data.applicationStartTarget = new SceneMapping("Start", built.Map("levels", built.Map("lost"))) { Name = "Level" };
        built.Launch();
        built.Game.StepFrames(10);

        Assert.Equal("Level", Scenes.Active.Name);
        Assert.Empty(Diary);
        Assert.Contains(built.Game.Log, entry => entry.Message.Contains("ThrowingStep has failed")
            && entry.Message.Contains("This is a test exception."));
        Assert.Contains(built.Game.Log, entry => entry.Message.Contains("step Component can't be created"));
        Assert.Contains(built.Game.Log, entry => entry.Message.Contains("NamelessStep returned a result with the initializer null"));
        Assert.Contains(built.Game.Log, entry => entry.Message.Contains("lost") && entry.Level == LogLevel.Error);
        Assert.True(AssetManager.GetAssetBundle("lost")!.IsInvalid);
    }

    [Fact]
    public void Loading_an_unknown_scene_fails_and_logs_an_error()
    {
        built.Data.applicationStartTarget = new SceneMapping("Start", null) { Name = "Nowhere" };
        built.Launch();
        var heard = 0;
        built.Game.StepFrames(2);
        var load = built.Data.applicationStartTarget.LoadSceneAsync(SceneLoadMode.Single);
        load.OnOperationComplete += _ => heard++;
        built.Game.StepFrames(5);
        Assert.True(load.IsCompleted && load.Failed);
        Assert.Equal(1, heard);
        Assert.Equal(2, built.Game.Log.Count(entry => entry.Message.Contains("Nowhere")));
    }

    [Fact]
    public void First_scene_opens_even_if_no_asset_bundle_source_is_configured()
    {
        built.Builder.Resources.AddScene("Menu", () => new SceneObject("Title"));
        built.Data.applicationStartTarget = new SceneMapping("Start", built.Map("levels")) { Name = "Menu" };
        built.Launch();
        built.Game.StepFrames(6);
        Assert.Equal("Menu", Scenes.Active.Name);
        Assert.Contains(built.Game.Log, entry => entry.Message.Contains("AssetHandler isn't set"));
    }

    [Fact]
    public void Loaded_scene_does_not_open_before_its_activation_is_allowed()
    {
        built.Run<PackagedDataHandlerSupplier>();
        built.Builder.Bundle("levels").AddScene("Level", () => new SceneObject("Hero"));
        var mapping = new SceneMapping("Start", built.Map("levels")) { Name = "Level" };
        built.Launch();
        built.Game.StepFrames(1);
        var owner = AssetManager.GetAssetBundle("levels")!;
        var load = new SceneMapping("Start", owner) { Name = "Level" }.LoadSceneAsync(SceneLoadMode.Additive);
        var reached = 0;
        load.OnActivationPointReached += _ => reached++;
        // Listeners of this event may load the next scene immediately.
        load.OnOperationComplete += _ =>
            new SceneMapping("Again", owner) { Name = "Level" }.LoadSceneAsync(SceneLoadMode.Additive).AllowSceneActivation = true;
        built.Game.StepFrames(8);
        Assert.Equal((0.9f, 1, false), (load.SceneProgress, reached, load.IsCompleted));
        Assert.True(load.SceneBlockPointReached && load.AssetProgress == 1f);
        load.AllowSceneActivation = true;
        built.Game.StepFrames(8);
        Assert.True(load.IsCompleted && mapping.IsLoaded && !mapping.IsActive);
        Assert.Equal(3, Scenes.Open.Count);
        load.SetAsActiveScene();
        Assert.True(mapping.IsActive);
        owner.UnloadSelf();
        Assert.True(load.IsCompleted);
    }

    [Fact]
    public void Scene_finishes_loading_even_if_one_of_its_bundles_is_closed()
    {
        built.Run<PackagedDataHandlerSupplier>();
        built.Builder.Bundle("common").AddTemplate("Coin", () => new SceneObject("Coin"));
        built.Builder.Bundle("levels").AddScene("Level", () => new SceneObject("Hero"));
        var common = built.Map("common");
        var levels = built.Map("levels", common);
        built.Launch();
        built.Game.StepFrames(1);
        var load = new SceneMapping("Start", levels) { Name = "Level" }.LoadSceneAsync(SceneLoadMode.Additive);
        load.AllowSceneActivation = true;
        for (var frame = 0; frame < 100 && !common.IsLoadedSelf; frame++) built.Game.StepFrames(1);
        common.UnloadSelf();
        for (var frame = 0; frame < 100 && !load.IsCompleted; frame++) built.Game.StepFrames(1);
        Assert.True(load.IsCompleted && !load.Failed);
    }

    [Fact]
    public void Assets_are_found_by_name_or_GUID()
    {
        built.Run<PackagedDataHandlerSupplier>();
        built.Builder.Bundle("items").AddTemplate("Items/GoldCoin", () => new SceneObject("Coin").Add<DebugTeleportable>());
        built.Map("items");
        var lookup = new Dictionary<string, AssetLookup.Reference> { ["a1"] =
            new(["a1"], "items/goldcoin.template", "items", ["SceneObject"]) };
        built.Builder.Resources.Add(AssetLookup.LOOKUP_PATH, new TextAsset(AssetLookup.Compress(AssetLookup.Serialize(lookup))));
        built.Launch();
        built.Game.StepFrames(1);

        var items = AssetManager.GetAssetBundle("items")!;
        Assert.Equal("Coin", Answer(items.LoadAssetByPath<SceneObject>("goldc"))!.Name);
        Assert.Equal("Coin", Answer(items.LoadAsset<DebugTeleportable>("GoldCoin"))!.Name);
        Assert.Null(Answer(items.LoadAsset<SceneObject>("silver")));
        Assert.Equal("Coin", Answer(new BundleReference("a1").LoadMainAsset<SceneObject>())!.Name);
        Assert.Null(Answer(items.LoadAssetByGUID<SceneObject>("unknown")));
        Assert.True(items.Contains("a1"));
        Assert.Equal(["a1"], AssetLookup.GetAssetsOfType("sceneobject"));
        Assert.Equal("goldcoin", AssetLookup.GetName("a1"));
        Assert.Single(Answer(new BundleReference("a1").LoadAllSubAssets())!);
    }

    [Fact]
    public void Bundle_requested_twice_is_opened_only_once()
    {
        built.Run<PackagedDataHandlerSupplier>();
        built.Builder.Bundle("one").AddTemplate("A", () => new SceneObject("A"));
        built.Builder.Bundle("two").AddTemplate("B", () => new SceneObject("B"));
        var one = built.Map("one");
        built.Data.neverUnloadedBundles.Add(built.Map("two", one));
        built.Map("three");
        built.Launch();
        built.Game.StepFrames(1);

        var mapping = AssetManager.GetAssetBundle("one")!;
        var group = AssetManager.LoadBundleMappings([mapping, mapping, AssetManager.GetAssetBundle("two")!,
            AssetManager.GetAssetBundle("three")!]);
        Assert.Equal(0f, group.Progress);
        built.Game.StepFrames(2);
        Assert.True(group.IsCompleted);
        Assert.Single(built.Game.Log, entry => entry.Message.Contains("three"));
        AssetManager.GetAssetBundle("two")!.UnloadAll();
        Assert.True(mapping.AssetBundle.Exists());
        Assert.Empty(Answer(AssetManager.GetAssetBundle("three")!.LoadAllAssets())!);
    }

    private T? Answer<T>(Task<T> asked)
    {
        for (var frame = 0; frame < 10 && !asked.IsCompleted; frame++) built.Game.StepFrames(1);
        Assert.True(asked.IsCompletedSuccessfully, asked.Exception?.ToString());
        return asked.GetAwaiter().GetResult();
    }

    public sealed class LateStep : IAssetInitializer
    {
        public async Task<AssetInitializationResult> Initialize(AssetManagerData data)
        {
            Diary.Add("late begins");
            await Task.Yield();
            Diary.Add("late ends");
            return new AssetInitializationResult(this, AssetResultCode.Success);
        }
    }

    public sealed class NoteStep : IAssetInitializer
    {
        public Task<AssetInitializationResult> Initialize(AssetManagerData data)
        {
            Diary.Add("note");
            return Task.FromResult(new AssetInitializationResult(this, AssetResultCode.Ignore));
        }
    }

    public sealed class ThrowingStep : IAssetInitializer
    {
        public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
            throw new InvalidOperationException("This is a test exception.");
    }

    /// <summary>An initialization step whose result doesn't contain its name.</summary>
    public sealed class NamelessStep : IAssetInitializer
    {
        public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
            Task.FromResult(new AssetInitializationResult(null, AssetResultCode.Success));
    }
}
