using System;
using System.Text.RegularExpressions;
using Engine;
using QuenbyCore.Utility;

/// <summary>Knows where the hero has entered, and tells when he leaves.</summary>
public sealed partial class SceneManager : Component
{
    private static readonly Singleton<SceneManager> Single = new(perScene: false, static manager => manager.Initialize());

    private readonly SafeAction onExitLevel = new();
    private readonly SafeAction onLevelFadeIn = new();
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

    /// <summary>On the way from one scene to another.</summary>
    public static bool IsChangingScene => Single.Current?.isChangingScene == true;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Whether the active scene is a level, and not a menu or the load screen.</summary>
    public static bool IsLevelInGameWorld() => IsLevelInGameWorld(Scenes.Active.Name);
    public static bool IsLevelInGameWorld(string name) => LevelName.IsMatch(name);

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
