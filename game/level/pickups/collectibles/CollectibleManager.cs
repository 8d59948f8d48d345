using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Stores which of the sixteen pictures have been found in the current playthrough, and their album entries.</summary>
public sealed class CollectibleManager : Component, IState, IStateClearable, IManualLocalizationMigrator
{
    /// <summary>Id of the achievement for the complete album.</summary>
    private const int AlbumAchievement = 183833600;

    private static readonly int Count = Enum.GetValues<CollectibleType>().Length;

    private static readonly Singleton<CollectibleManager> Single =
        new(perScene: false, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<CollectibleManager>());

    public Collectible[] collectibles = [];

    private readonly SafeAction<Collectible?, bool> onCollectiblesChanged = new();
    private readonly SafeAction onCollectiblesLoaded = new();
    private readonly Dictionary<CollectibleType, Collectible> collectibleLookup = [];
    private bool[] collected = new bool[Count];

    /// <summary>Null while the manager's template is loading.</summary>
    public static CollectibleManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;

    /// <summary>
    /// Raised when a picture has been found. The first argument is its album entry, or null if it has none; the second one is always true.
    /// </summary>
    public static event Action<Collectible?, bool> OnCollectiblesChanged
    {
        add => Instance?.onCollectiblesChanged.Subscribe(value);
        remove => Single.Current?.onCollectiblesChanged.Unsubscribe(value);
    }

    /// <summary>Raised when the album has been loaded or cleared, after the state of the level has been loaded.</summary>
    public static event Action OnCollectiblesLoaded
    {
        add => Instance?.onCollectiblesLoaded.Subscribe(value);
        remove => Single.Current?.onCollectiblesLoaded.Unsubscribe(value);
    }

    public static IReadOnlyDictionary<CollectibleType, Collectible>? CollectibleLookup => Instance?.collectibleLookup;

    public static void EnsureExistence() => Single.Ensure();

    public static bool HasCollectible(CollectibleType type) =>
        Instance is { } manager && manager.collected.IsInRange((int)type) && manager.collected[(int)type];

    public static Collectible? GetCollectible(CollectibleType type)
    {
        if (Instance is not { } manager) return null;
        if (manager.collectibleLookup.TryGetValue(type, out var collectible)) return collectible;
        manager.Error("The picture {0} can't be shown, because it has no entry in the album.", type);
        return null;
    }

    /// <summary>Adds a picture to the album. Returns false if it was already there.</summary>
    public static bool AddCollectible(CollectibleType type)
    {
        if (Instance is not { } manager || !manager.collected.IsInRange((int)type) || manager.collected[(int)type]) return false;
        manager.collected[(int)type] = true;
        manager.onCollectiblesChanged.Invoke(GetCollectible(type), true);
        manager.TellAchievement();
        AnalyticsManager.SendEvent(Analytic.Zuduruzevo, ("name", type.ToString()), ("total progress", manager.CountCollected()));
        return true;
    }

    public void ClearState()
    {
        collected = new bool[Count];
        onCollectiblesLoaded.Invoke();
    }

    public void MigrateLocalization()
    {
        foreach (var collectible in collectibles)
        {
            collectible.LOCALIZATION_title = collectible.title;
            collectible.LOCALIZATION_description = collectible.description;
        }
    }

    protected override void OnStart()
    {
        if (Single.Claim(this)) return;
        this.Warning("Multiple Collectible Managers in scene.");
        Object.Destroy();
    }

    private void Initialize()
    {
        Transform.SetParent(ManagerRoot.PersistentRoot);
        foreach (var collectible in collectibles) collectibleLookup[collectible.linkedType] = collectible;
    }

    private void TellAchievement() => AchievementManager.Instance.SetProgress(AlbumAchievement, CountCollected());

    private int CountCollected()
    {
        var count = 0;
        foreach (var isCollected in collected)
            if (isCollected) count++;
        return count;
    }

    public void SetState(IReader reader)
    {
        reader.Read(collected);
        // The achievement may not have counted the pictures of an older save yet.
        TellAchievement();
        onCollectiblesLoaded.Invoke();
    }

    public void GetState(IWriter writer) => writer.Write(collected);
}
