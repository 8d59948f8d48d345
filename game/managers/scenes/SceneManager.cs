using System;
using System.Text.RegularExpressions;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Utility;

/// <summary>Knows where the hero has entered, and tells when he leaves.</summary>
public sealed partial class SceneManager : Component
{
    private static readonly Singleton<SceneManager> Single = new(perScene: false, static manager => manager.Initialize());

    private readonly SafeAction onExitLevel = new();
    private readonly SafeAction onLevelFadeIn = new();
    private readonly SafeAction<SceneState> onStateChanged = new();
    private SceneEntryPoint entryPoint;
    private bool isChangingScene;

    public static SceneManager? Instance => Single.Ensure();
    public static bool HasInstance => Single.Current is not null;

    public static SceneEntryPoint EntryPoint
    {
        get => Single.Current?.entryPoint ?? default;
        set => Single.Ensure()!.entryPoint = value;
    }

    /// <summary>The way to another scene has begun.</summary>
    public static event Action OnExitLevel
    {
        add => Instance?.onExitLevel.Subscribe(value);
        remove => Single.Current?.onExitLevel.Unsubscribe(value);
    }

    /// <summary>A level appears: the way to it has ended.</summary>
    public static event Action OnLevelFadeIn
    {
        add => Instance?.onLevelFadeIn.Subscribe(value);
        remove => Single.Current?.onLevelFadeIn.Unsubscribe(value);
    }

    public static event Action<SceneState> OnStateChanged
    {
        add => Instance?.onStateChanged.Subscribe(value);
        remove => Single.Current?.onStateChanged.Unsubscribe(value);
    }

    /// <summary>The current scene; 0 when it is none of the game's own.</summary>
    public static SceneIdentifier Scene => Enum.TryParse<SceneIdentifier>(Scenes.Active.Name, out var scene) ? scene : default;

    public static World World => GetWorld(EntryPoint);

    /// <summary>The id of the current scene's name.</summary>
    public static string SceneName => GetSceneName(Scene) ?? "";

    public static bool IsMenu => Scenes.Active.Name == "MainMenu";

    /// <summary>Where the save goes on, for the main menu.</summary>
    public static SceneEntryPoint? QueuedEntryPoint { get; set; }

    /// <summary>On the way from one scene to another.</summary>
    public static bool IsChangingScene => Single.Current?.isChangingScene == true;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Whether the active scene is a level, and not a menu or the load screen.</summary>
    public static bool IsLevelInGameWorld() => IsLevelInGameWorld(Scenes.Active.Name);
    public static bool IsLevelInGameWorld(string name) => LevelName.IsMatch(name);

    /// <summary>The id of a scene's name; nothing when it has none.</summary>
    public static string? GetSceneName(SceneIdentifier scene) => null;

    public static World GetWorld(SceneEntryPoint entryPoint) => (World)((uint)entryPoint >> 24);

    public static SceneMapping GetSceneMapping(SceneEntryPoint entryPoint) =>
        throw new ArgumentOutOfRangeException(nameof(entryPoint),
            $"Scene index {((int)entryPoint >> 16) & 0xFF} not found in sceneMapping array");

    public static void RestartScene()
    {
    }

    public static void LoadScene(SceneEntryPoint target, LoadMode mode, bool doSave)
    {
    }

    public static void LoadScene(SceneMapping target, LoadMode mode, bool doSave)
    {
    }

    internal void BeginSceneChange()
    {
        onExitLevel.Invoke();
        isChangingScene = true;
    }

    internal void EndSceneChange()
    {
        isChangingScene = false;
        onLevelFadeIn.Invoke();
    }

    protected override void OnStart()
    {
        if (!Single.Claim(this)) Destroy();
    }

    [GeneratedRegex(@"^W\d+_L\d+(_(D|d)emo)?$", RegexOptions.ExplicitCapture | RegexOptions.CultureInvariant)]
    private static partial Regex LevelName { get; }

    private void Initialize() => Transform.SetParent(ManagerRoot.PersistentRoot);
}
