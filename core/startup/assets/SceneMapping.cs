using System;
using Engine;
using QuenbyCore.Persistence;

namespace QuenbyCore.Assets;

/// <summary>A scene, the bundle that holds it, and what its makers noted down for the game.</summary>
public sealed class SceneMapping : DataAsset, IEquatable<SceneMapping>
{
    public Metadata metaDataStorage = new();

    /// <summary>Nothing when the scene needs no bundle.</summary>
    public BundleMapping? owner;

    /// <summary>The engine's name of the scene; the asset itself has a name of its own.</summary>
    public string? sceneName;

    public SceneMapping()
    {
    }

    public SceneMapping(string name, BundleMapping? owner)
    {
        base.Name = name;
        this.owner = owner;
    }

    public new string Name
    {
        get => sceneName ?? "";
        set => sceneName = value;
    }

    public BundleMapping? Owner
    {
        get => owner;
        set => owner = value;
    }

    public Metadata MetaData => metaDataStorage;

    /// <summary>The scene while it is open.</summary>
    public Scene? Scene => sceneName is null ? null : Scenes.Get(sceneName);

    public bool IsLoaded => Scene is not null;
    public bool IsActive => Scene is { } scene && ReferenceEquals(scene, Scenes.Active);
    public bool AssetsLoaded => owner?.IsLoaded ?? true;

    public static implicit operator BundleMapping?(SceneMapping mapping) => mapping.owner;

    /// <summary>Starts to load the scene's bundle with all that it needs.</summary>
    public AssetBundleGroupCreateRequest LoadAssetsAsync() =>
        AssetManager.LoadBundleMappings(AssetsLoaded ? Array.Empty<BundleMapping>() : [owner!]);

    /// <summary>Asks for the scene. It rests before it opens until that is allowed.</summary>
    public SceneLoadOperation LoadSceneAsync(SceneLoadMode loadSceneMode)
    {
        var operation = new SceneLoadOperation(this, loadSceneMode, LoadMode.Async);
        AssetManager.RegisterSceneLoadOperation(operation);
        return operation;
    }

    /// <summary>The second stage of a load; its bundles should be open by now. Nothing to wait for when the
    /// next frame does the waiting.</summary>
    public SceneLoad? LoadSceneOperation(SceneLoadMode loadSceneMode, LoadMode loadMode)
    {
        if (!AssetsLoaded)
            foreach (var missing in owner!.GetMissingDependencies())
                EngineLog.Error($"Scene {sceneName} is missing Asset: [{missing.fullName}]", missing);
        if (loadMode == LoadMode.Async) return Scenes.Load(Name, loadSceneMode);
        Scenes.LoadAtOnce(Name, loadSceneMode);
        return null;
    }

    /// <summary>Nothing when the scene is not open.</summary>
    public SceneUnload? UnloadSceneAsync() => Scene is { } scene ? Scenes.Unload(scene) : null;

    public bool Equals(SceneMapping? other) => other is not null && other.sceneName == sceneName;
    public override bool Equals(object? other) => Equals(other as SceneMapping);
    public override int GetHashCode() => StringComparer.Ordinal.GetHashCode(Name);
    public override string ToString() => base.Name;
}
