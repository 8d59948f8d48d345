using System;
using System.Collections.Generic;
using System.Text.RegularExpressions;
using Engine;
using QuenbyCore.Assets;

public sealed partial class SceneManager
{
    private readonly Dictionary<int, SceneMapping> entryPointToSceneMapping = [];
    private readonly Dictionary<int, SceneMapping> sceneIDToSceneMapping = [];

    private static SceneMapping? currentSceneMapping;

    /// <summary>
    /// The current scene with the entry point used. During a transition, this is already the next scene as soon as that scene may open.
    /// Null if the active scene doesn't belong to the game.
    /// </summary>
    public static SceneMapping? CurrentSceneMapping
    {
        get
        {
            if (currentSceneMapping is not null || Instance is not { } manager) return currentSceneMapping;
            foreach (var mapping in manager.sceneMappings)
                if (mapping.Name == Scenes.Active.Name) currentSceneMapping = mapping;
            return currentSceneMapping;
        }
    }

    /// <summary>The current scene, or 0 if it doesn't belong to the game.</summary>
    public static SceneIdentifier Scene => CurrentSceneMapping.ToSceneIdentifier();

    public static World World => CurrentSceneMapping.ToWorld();

    /// <summary>The entry point at which the hero has entered the scene.</summary>
    public static SceneEntryPoint EntryPoint
    {
        get => CurrentSceneMapping.ToEntrypoint();
        set => currentSceneMapping = GetSceneMapping(value);
    }

    /// <summary>The text id of the current scene's name, or an empty string if it has none.</summary>
    public static string SceneName => Single.Current?.sceneNames.GetID(Scene) ?? "";

    public static bool IsMenu => Scenes.Active.Name == nameof(SceneIdentifier.MainMenu);

    public static SceneIdentifier GetScene(SceneEntryPoint entryPoint) => (SceneIdentifier)(((int)entryPoint >> 16) & 0xFF);
    public static World GetWorld(SceneEntryPoint entryPoint) => (World)((uint)entryPoint >> 24);
    public static int GetEntry(SceneEntryPoint entryPoint) => (int)entryPoint & 0xFFFF;

    /// <summary>Returns whether an entry point belongs to a level. Only levels have a world.</summary>
    public static bool IsEntryPointPlayable(SceneEntryPoint entryPoint) => GetWorld(entryPoint) != World.None;

    public static SceneMapping GetSceneMapping(SceneEntryPoint entryPoint) =>
        Instance?.entryPointToSceneMapping.GetValueOrDefault((int)entryPoint) ?? GetSceneMapping(GetScene(entryPoint));

    public static SceneMapping GetSceneMapping(SceneIdentifier scene) => GetSceneMapping((int)scene);

    public static SceneMapping GetSceneMapping(int scene) => Instance?.sceneIDToSceneMapping.GetValueOrDefault(scene)
        ?? throw new ArgumentOutOfRangeException(nameof(scene),
            FormattableString.Invariant($"Scene index {scene} not found in sceneMapping array"));

    public static SceneMapping? GetSceneMapping(Scene scene) =>
        Instance is { } manager ? Array.Find(manager.sceneMappings, mapping => ReferenceEquals(mapping.Scene, scene)) : null;
    public static SceneIdentifier GetSceneIdentifier(Scene scene) => GetSceneMapping(scene).ToSceneIdentifier();

    /// <summary>Returns an entry point value with only the scene, without a world or entry.</summary>
    public static SceneEntryPoint GetSceneEntrypoint(Scene scene) => (SceneEntryPoint)((int)GetSceneIdentifier(scene) << 16);

    /// <summary>Returns the text id of a scene's name, or null if it has none.</summary>
    public static string? GetSceneName(SceneIdentifier scene) => Instance?.sceneNames.IDs.GetValueOrDefault((int)scene);

    /// <summary>Returns whether the active scene is a level, and not a menu or the load screen.</summary>
    public static bool IsLevelInGameWorld() => IsLevelInGameWorld(Scenes.Active.Name);

    public static bool IsLevelInGameWorld(string name) => LevelName.IsMatch(name);
    public static bool IsLevelInGameWorld(SceneMapping? mapping) => mapping is not null && IsLevelInGameWorld(mapping.Name);
    public static bool IsLevelInGameWorld(SceneIdentifier scene) => IsLevelInGameWorld(scene.ToString());

    [GeneratedRegex(@"^W\d+_L\d+(_(D|d)emo)?$", RegexOptions.ExplicitCapture | RegexOptions.CultureInvariant)]
    private static partial Regex LevelName { get; }

    private void BuildTables()
    {
        foreach (var mapping in sceneMappings)
        {
            if (mapping.MetaData.ContainsKey(SceneMappingExtensions.ENTRYPOINT))
                entryPointToSceneMapping.Add((int)mapping.ToEntrypoint(), mapping);
            // A level has one mapping per entry point. The first represents the level.
            if (mapping.MetaData.ContainsKey(SceneMappingExtensions.SCENE))
                sceneIDToSceneMapping.TryAdd((int)mapping.ToSceneIdentifier(), mapping);
        }
    }
}
