using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Persistence;

/// <summary>Cheats that change the running game.</summary>
public sealed partial class DeveloperCheats
{
    private const string UIEnabledKey = "UIEnabled";

    [Cheat]
    public static void PreviousLevel() => LoadNeighbour(-1);

    [Cheat]
    public static void NextLevel() => LoadNeighbour(1);

    [Cheat]
    public static void ToggleTeleport() => Flip(SaveManager.Configuration.CheatsTeleport);

    [Cheat]
    public static void PrintVariables()
    {
        foreach (var variable in Enum.GetValues<Variable>()) Log("{0}: {1}", variable, VariableManager.Get(variable));
    }

    [Cheat]
    public static void ToggleTurboMode() => TimeManager.defaultTimeScale = TimeManager.defaultTimeScale == 1 ? 3 : 1;

    /// <summary>Gives the hero the first item that he doesn't have yet and that the nearest usable object accepts.</summary>
    [Cheat]
    public static void GiveWhatYouNeed()
    {
        if (PlayerManager.Interact?.NearestInteractable is not { } nearest || InventoryManager.Instance is not { } bag) return;
        foreach (var item in AllItems())
        {
            if (bag.ContainsInventoryItem(item) || !nearest.CanReceiveThisItem(item)) continue;
            bag.AddInventoryItem(item, silent: false);
            return;
        }
    }

    [Cheat]
    public static void ToggleInvulnerable()
    {
        Flip(SaveManager.Configuration.CheatInvulnerability);
        SaveManager.Configuration.CheatInvulnerability.Save();
    }

    [Cheat]
    public static void FlushToDisk()
    {
        if (SaveManager.Instance.ForceFlushToDisk()) Log("Force flushed to disk");
    }

    [Cheat]
    public static void Save() => SaveManager.Instance.Save(force: true);

    [Cheat]
    public static void RandomTrophyProgress() => AdvanceTrophy(static open => open.progressSteps - open.progress);

    [Cheat]
    public static void RandomTrophyComplete() => AdvanceTrophy(static open => open.progressSteps);

    // These cheats have no inventory item. They are called by name from the cheat screen.

    public static void ToggleUI()
    {
        IngameUIManager.UIEnabled = !IngameUIManager.UIEnabled;
        PersistenceManager.LocalStorage.SetBool(UIEnabledKey, IngameUIManager.UIEnabled);
    }

    public static void GiveAll() => Give(AllItems());
    public static void ToggleInvincibility() => Flip(SaveManager.Configuration.CheatInvulnerability);

    public static void GiveBatteries() => Give(
    [
        InventoryItemType.BATTERY_01, InventoryItemType.BATTERY_02, InventoryItemType.BATTERY_03, InventoryItemType.BATTERY_04,
        InventoryItemType.BATTERY_05,
        InventoryItemType.BATTERY_EMPTY,
    ]);

    public static void ReloadScene() => SceneManager.RestartScene();
    public static void GiveXP() => PlayerManager.Health?.XP += 30;
    public static void KillPlayer() => PlayerManager.Health?.Hit(int.MaxValue);
    public static void HurtPlayer() => PlayerManager.Health?.Hit(1);
    public static void HealPlayer() => PlayerManager.Health?.Heal(1);

    public static void TogglePiper()
    {
        Flip(SaveManager.Configuration.CheatPiper);
        SaveManager.Configuration.CheatPiper.Save();
    }

    public static void MoveCameraToTarget() => CameraManager.CameraController?.Warp();

    /// <summary>Shows or hides the lines of <see cref="DebugUtility"/>, for example the outlines of tested colliders.</summary>
    public static void ToggleDebugLines() => DebugLines.Enabled = !DebugLines.Enabled;

    /// <summary>Makes the next tooth fall in each zone in which teeth fall to the notes of a melody.</summary>
    public static void SpawnTooth()
    {
        var tunes = new List<FallingToothMelodyZone>();
        SceneObject.FindAll(tunes);
        foreach (var tune in tunes) tune.SpawnTooth();
    }

    public static void Load() => SaveManager.Instance.LoadAsync();
    public static void RestartGame() =>
        SceneManager.LoadScene(SceneEntryPoint.W01_L01_E01, SceneManager.LoadMode.UseLoadscreen, doSave: true);

    private static void Flip(ValueStore<bool> option) => option.Value = !option.Value;

    /// <summary>Returns all items by number, followed by the cheat items, whose numbers are negative.</summary>
    private static IEnumerable<InventoryItemType> AllItems() => Enum.GetValues<InventoryItemType>().OrderBy(static item => (uint)item);

    private static void Give(IEnumerable<InventoryItemType> items)
    {
        foreach (var item in items) InventoryManager.Instance?.AddInventoryItem(item, silent: false);
    }

    /// <summary>Opens the next or previous level. Skips menus and load screens, whose numbers lie between those of the levels.</summary>
    private static void LoadNeighbour(int step)
    {
        var scene = SceneManager.Scene + step;
        while (Enum.IsDefined(scene)
            && !(SceneManager.IsLevelInGameWorld(scene) && AssetManager.GetAssetBundle(scene.ToString()) is not null))
            scene += step;
        if (Enum.IsDefined(scene)) SceneManager.LoadScene(scene, SceneManager.LoadMode.UseLoadscreen, doSave: true);
        else Log("{0} is the {1} level.", SceneManager.Scene, step > 0 ? "last" : "first");
    }

    private static void AdvanceTrophy(Func<Achievement, int> limit)
    {
        var open = Achievement.GetAllAchievements(forceReload: false).Values.Where(static achievement => !achievement.IsAchieved).ToList();
        if (open.Count == 0) return;
        var chosen = open[Random.Shared.Next(open.Count)];
        AchievementManager.Instance.AddProgress(chosen.ID, Random.Shared.Next(1, Math.Max(limit(chosen), 2)));
    }
}
