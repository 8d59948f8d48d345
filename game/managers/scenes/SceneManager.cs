using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Knows where the hero has entered, and tells when he leaves.</summary>
public sealed class SceneManager : Component
{
    private static readonly Singleton<SceneManager> Single = new(perScene: false, static manager => manager.Initialize());

    private readonly SafeAction onExitLevel = new();
    private SceneEntryPoint entryPoint;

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

    public static void EnsureExistence() => Single.Ensure();

    protected override void OnStart()
    {
        if (!Single.Claim(this)) Destroy();
    }

    private void Initialize() => Transform.SetParent(ManagerRoot.PersistentRoot);
}
