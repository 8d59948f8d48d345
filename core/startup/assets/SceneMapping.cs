using System;
using Engine;
using QuenbyCore.Persistence;

namespace QuenbyCore.Assets;

/// <summary>Describes a scene, the bundle that contains it and its metadata.</summary>
public sealed class SceneMapping : DataAsset, IEquatable<SceneMapping>
{
    public Metadata metaDataStorage = new();

    /// <summary>The bundle that contains the scene; null if it needs none.</summary>
    public BundleMapping? owner;

    /// <summary>The engine's name of the scene, which differs from the name of this asset.</summary>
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

    /// <summary>The open scene, or null.</summary>
    public Scene? Scene => sceneName is null ? null : Scenes.Get(sceneName);

    public bool IsLoaded => Scene is not null;
    public bool IsActive => Scene is { } scene && ReferenceEquals(scene, Scenes.Active);
    public bool AssetsLoaded => owner?.IsLoaded ?? true;

    public static implicit operator BundleMapping?(SceneMapping mapping) => mapping.owner;

    public AssetBundleGroupCreateRequest LoadAssetsAsync() =>
        AssetManager.LoadBundleMappings(AssetsLoaded ? Array.Empty<BundleMapping>() : [owner!]);

    /// <summary>Starts loading the scene. The loaded scene doesn't open until the caller allows it.</summary>
    public SceneLoadOperation LoadSceneAsync(SceneLoadMode loadSceneMode)
    {
        var operation = new SceneLoadOperation(this, loadSceneMode, LoadMode.Async);
        AssetManager.RegisterSceneLoadOperation(operation);
        return operation;
    }

    /// <summary>
    /// Starts to load the scene, whose bundles should already be loaded. In blocking mode, the scene is loaded in the next frame, and the
    /// method returns null.
    /// </summary>
    public SceneLoad? LoadSceneOperation(SceneLoadMode loadSceneMode, LoadMode loadMode)
    {
        if (!AssetsLoaded)
            foreach (var missing in owner!.GetMissingDependencies())
                EngineLog.Error($"Scene {sceneName} is missing Asset: [{missing.fullName}]", missing);
        if (loadMode == LoadMode.Async) return Scenes.Load(Name, loadSceneMode);
        Scenes.LoadAtOnce(Name, loadSceneMode);
        return null;
    }

    /// <summary>Returns null if the scene isn't open.</summary>
    public SceneUnload? UnloadSceneAsync() => Scene is { } scene ? Scenes.Unload(scene) : null;

    public bool Equals(SceneMapping? other) => other is not null && other.sceneName == sceneName;
    public override bool Equals(object? other) => Equals(other as SceneMapping);
    public override int GetHashCode() => StringComparer.Ordinal.GetHashCode(Name);
    public override string ToString() => base.Name;
}
