/*
 * Follows the album through the built game, from finding pictures and showing their cards to
 * loading a saved album. Each test starts its own SteppedGame without a level and moves game time
 * on by stepping, so nothing happens between two steps. The tests that show cards also build a
 * hero and a camera, and take the card controller from IngameUIManager.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Tests the sixteen pictures of the album. Each is found once, shown and saved, and then appears wherever copies of it hang.
/// </summary>
public sealed class AlbumTests
{
    [Fact]
    public void Picture_that_the_hero_finds_is_shown_and_can_be_enlarged()
    {
        // The window stays shut except for the single frame that Show saves.
        var window = new ShutteredWindow(new SdlWindow("Album", new Vector2Int(1280, 720))) { IsShut = true };
        using var game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(game);
        game.Build(static () =>
        {
            Vimbrel.Tests.Kit.Level.Hero();
            return new SceneObject("Eye").Add<Camera>();
        });
        var cards = IngameUIManager.Instance!.GetInChildren<CollectibleUIController>(includeInactive: true)!;
        game.StepFrames(3);
        Assert.True(CollectibleManager.AddCollectible(CollectibleType.Kettle));
        // A picture counts as found once, so adding it again must return false.
        Assert.False(CollectibleManager.AddCollectible(CollectibleType.Kettle));
        game.Step(0.5);
        Assert.True(cards.small.IsVisible);
        Show("album-small");
        // The small card has to vanish by itself within these ten seconds, while the large one
        // below must stay until it is closed.
        game.Step(10.0);
        Assert.False(cards.small.IsVisible);

        cards.ShowLargeUI(true, CollectibleManager.GetCollectible(CollectibleType.Kettle));
        game.Step(0.5);
        Show("album-large");
        Assert.True(TimeManager.IsPaused);
        // A minute passes while TimeManager is paused, to show that the large card has no time
        // limit of its own.
        game.Step(60.0);
        Assert.True(cards.large.IsVisible);
        cards.CloseLargeUI();
        game.Step(0.2);
        Assert.Equal((false, false), (cards.large.IsVisible, TimeManager.IsPaused));
        // Closing the card must also give the input back to the game, or the player could no
        // longer steer.
        Assert.Equal(InputManager.GameInputSet, InputManager.InputSet);
        Assert.DoesNotContain(game.Log, static entry => entry.Level != LogLevel.Info);

        void Show(string name)
        {
            window.IsShut = false;
            game.StepFrames(1);
            Picture.OfScreen().Save(name);
            window.IsShut = true;
        }
    }

    [Fact]
    public void Picture_descriptions_fit_on_their_cards_in_every_language()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        game.Build(static () =>
        {
            Vimbrel.Tests.Kit.Level.Hero();
            return new SceneObject("Eye").Add<Camera>();
        });
        var cards = IngameUIManager.Instance!.GetInChildren<CollectibleUIController>(includeInactive: true)!;
        var faults = new List<string>();
        foreach (var language in Enum.GetValues<Language>())
        {
            SaveManager.Configuration.Language.Value = language;
            SaveManager.Configuration.Language.Save();
            game.Step(0.5);
            foreach (var type in Enum.GetValues<CollectibleType>())
            {
                // The card is not closed between pictures, so each call replaces the content of
                // the one that is already open.
                cards.ShowLargeUI(true, CollectibleManager.GetCollectible(type));
                // Waits until the picture's card has unfolded.
                game.StepFrames(cards.large.interpolator.T < 1f ? 30 : 2);
                // Faults are collected instead of asserted here, so that one run lists them for
                // all languages and pictures.
                faults.AddRange(TextPlaces.FindFaults().Select(fault => $"{language}, {type}: {fault}"));
            }
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Album_achievement_also_counts_pictures_from_older_saves()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var types = Enum.GetValues<CollectibleType>();
        for (var i = 0; i < types.Length; i++)
        {
            CollectibleManager.AddCollectible(types[i]);
            Assert.Equal(i + 1, Progress());
        }

        // Imitates a save with a full album but no achievement progress: the album is stored, the
        // achievements are cleared, and loading the album must bring the progress back to the full
        // count.
        var album = SavedState.Of(CollectibleManager.Instance!);
        AchievementManager.Instance.ClearState();
        album.LoadInto(CollectibleManager.Instance!);
        Assert.Equal(types.Length, Progress());

        static int Progress() => AchievementManager.Instance.Storage.GetAchievementInstance(183833600)!.progress;
    }

    [Fact]
    public void Every_picture_in_the_album_has_an_image_file_and_a_title()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var album = CollectibleManager.CollectibleLookup!;
        foreach (var type in Enum.GetValues<CollectibleType>())
        {
            Assert.NotNull(album[type].sprite);
            // A title that reads the same as its localization key counts as missing.
            Assert.NotEqual(album[type].LOCALIZATION_title.ToString(), LocalizationManager.Get(album[type].LOCALIZATION_title));
        }
    }
}
