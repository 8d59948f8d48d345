using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Reflection;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests what the built game saves about the player's progress.</summary>
public sealed class ProgressTests
{
    private const int Album = 183833600;

    [Fact]
    public void Inventory_items_are_restored_in_the_same_order_after_loading()
    {
        using var game = Start();
        var bag = InventoryManager.Instance!;
        var wheel = bag.publicInventoryItems;
        var told = 0;
        bag.InventoryItemAdded += () => told++;
        foreach (var item in (InventoryItemType[])[InventoryItemType.NUT, InventoryItemType.WIND_UP_KEY, InventoryItemType.BATTERY_01])
            bag.AddInventoryItem(item, silent: false);
        bag.AddInventoryItem(new InventoryManager.InventoryItemWrapper(InventoryItemType.PLAGUEMASK, World.TheHollow), silent: true);
        bag.AddInventoryItem(InventoryItemType.CHEAT, silent: true);
        Assert.Equal("WIND_UP_KEY PLAGUEMASK CHEAT BATTERY_01 NUT", string.Join(' ', wheel));
        Assert.Equal((3, false), (told, bag.RemoveInventoryItem(InventoryItemType.PLAGUEMASK)));

        var saved = SavedState.Of(bag);
        bag.ClearState();
        Assert.Empty(wheel);
        saved.LoadInto(bag);
        SaveManager.Instance.GetValue<GuardedAction>("onPostLoad")!.Invoke();
        Assert.Equal("WIND_UP_KEY BATTERY_01 NUT", string.Join(' ', wheel));
        Assert.True(bag.RemoveInventoryItem(InventoryItemType.WIND_UP_KEY));
        Assert.False(bag.RemoveInventoryItem(InventoryItemType.WIND_UP_KEY));

        Assert.Equal("OBJECT_NUT", bag.GetInventoryItemTemplate(InventoryItemType.NUT)!.LOCALIZATION_inventoryName);
        Assert.Null(bag.GetInventoryItemTemplate(InventoryItemType.CHEAT));
    }

    [Fact]
    public void Inventory_order_is_kept_after_using_an_item_and_loading()
    {
        using var game = Start();
        var bag = InventoryManager.Instance!;
        InventoryItemType[] found = [InventoryItemType.NUT, InventoryItemType.WIND_UP_KEY, InventoryItemType.BATTERY_01,
            InventoryItemType.PLAGUEMASK, InventoryItemType.HEROSPICTURE];
        foreach (var used in found)
        {
            foreach (var item in found) bag.AddInventoryItem(item, silent: true);
            bag.RemoveInventoryItem(used);
            var before = bag.Items.ToArray();
            SavedState.Of(bag).LoadInto(bag);
            SaveManager.Instance.GetValue<GuardedAction>("onPostLoad")!.Invoke();
            Assert.Equal(before, bag.Items);
            bag.RemoveEntireInventory();
        }
    }

    [Fact]
    public void Completed_achievement_is_not_reported_twice()
    {
        using var game = Start();
        var achievements = AchievementManager.Instance;
        var changes = new List<string>();
        achievements.OnAchievementChanged += achievement => changes.Add(achievement.ToString());
        achievements.SetProgress(Album, 15);
        achievements.AddProgress(Album, 10);
        achievements.SetProgress(Album, 16);
        achievements.AddProgress(Album, 1);
        achievements.SetProgress(Album, 3);
        achievements.SetProgress(12345, 1);
        Assert.Equal("The whole album [15/16], The whole album [16/16]", string.Join(", ", changes));
        Assert.Equal(2, game.Log.Count(static entry => entry.Message.Contains("[Log Achievements]", System.StringComparison.Ordinal)));

        // The save comes from a newer build that has one more achievement.
        var saved = SavedState.Write(static writer =>
        {
            foreach (var number in (int[])[2, 777, 4, 9, Album, 5, 16]) writer.Write(number);
        });
        saved.LoadInto(achievements);
        Assert.Equal(5, achievements.Storage.GetAchievementInstance(Album)!.progress);
        Assert.Contains("777", SavedState.Of(achievements).Tell(), System.StringComparison.Ordinal);
        achievements.ClearState();
        Assert.DoesNotContain("777", SavedState.Of(achievements).Tell(), System.StringComparison.Ordinal);
    }

    [Fact]
    public void Saved_state_of_an_inactive_object_is_restored_when_it_is_activated()
    {
        using var game = Start();
        var lever = Enter(game);
        lever.Object.SetActive(true);
        game.StepFrames(2);
        lever.Pull();
        Save(game);

        // On the second visit, the lever's object stays inactive. Saving the level again must still keep the lever's state.
        Enter(game);
        Save(game);
        lever = Enter(game);
        lever.Object.SetActive(true);
        game.StepFrames(2);
        Assert.True(lever.IsOn);
    }

    private static Lever Enter(SteppedGame game)
    {
        Lever lever = null!;
        // Only scenes named after a level are saved.
        Scenes.Build(nameof(SceneIdentifier.W01_L01), () =>
        {
            Vimbrel.Tests.Kit.Level.Hero();
            lever = new Vimbrel.Tests.Kit.Level().Place<Lever>();
            lever.Object.SetActive(false);
        });
        game.StepFrames(3);
        SaveManager.Instance.Load(preload: false);
        game.StepFrames(3);
        return lever;
    }

    private static void Save(SteppedGame game)
    {
        var isSaved = false;
        SaveManager.Instance.Save(force: true, () => isSaved = true);
        for (var frame = 0; frame < 600 && !isSaved; frame++) game.StepFrames(1);
        Assert.True(isSaved);
    }

    private static SteppedGame Start()
    {
        var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        SceneManager.EntryPoint = SceneEntryPoint.W01_L01_E01;
        game.Build(static () => Vimbrel.Tests.Kit.Level.Hero());
        return game;
    }
}
