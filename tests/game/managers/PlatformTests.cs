/*
 * Checks how store-specific values are translated into the game's own: language codes into
 * languages, and percentages into achievement steps and back. The achievement code talks to a
 * simulated store that answers at once and records each reported percentage, so the results can be
 * compared directly after each call.
 */
using System;
using System.Collections.Generic;
using Achievements.Platforms;
using Engine;
using QuenbyCore.Platforms;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

/// <summary>Tests the code for stores and consoles with simulated platforms.</summary>
public sealed class PlatformTests
{
    /// <summary>
    /// Case and surrounding spaces don't matter. Unknown codes fall back to English, and so does
    /// "zh" without a region.
    /// </summary>
    [Theory]
    [InlineData("zh_TW", Language.ChineseTraditional)]
    [InlineData(" PT_br ", Language.Portuguese)]
    [InlineData("zh", Language.English)]
    [InlineData("uk_UA", Language.English)]
    public void Language_code_from_the_online_store_selects_the_game_language(string told, Language language) =>
        Assert.Equal(language, OriginManager.ParseOriginLanguage(told));

    [Fact]
    public void Achievement_progress_is_converted_to_and_from_percentages()
    {
        using var game = new BuiltGame();
        var five = new Achievement { ID = 3, name = "Five", progressSteps = 5 };
        game.Builder.Resources.Add(Achievement.RESOURCE_PATH,
            new TextAsset(FieldJson.Write(new AchivementCollection { allAchievements = [five] })));
        game.Launch();

        var store = new Store();
        var achievements = new SocialAchievements(store);
        var told = new List<int>();
        foreach (var percent in (double[])[50.0, 70.0])
        {
            store.Records = [new PlatformAchievement("Five") { PercentCompleted = percent }];
            new IosAchievements(store).ConnectUser(known => told.Add(known[0].progress));
        }

        // Of five steps, 50% is 2.5 and 70% is 3.5. Both halves go to the even number, so they
        // become 2 and 4.
        Assert.Equal([2, 4], told);
        achievements.GrantAchievement(five, null);
        achievements.ConnectUser(null);
        achievements.ConnectUser(_ => throw new InvalidOperationException("A connected user was connected again."));
        achievements.SetAchievementProgress(five, 3, null);
        // Neither the grant before the user was connected nor the partial progress of 3 of 5 may
        // reach the store. Only the full 5 of 5 is reported, as 100%.
        Assert.Empty(store.Reports);
        achievements.SetAchievementProgress(five, 5, null);
        Assert.Equal([100.0], store.Reports);
    }

    private sealed class Store : ISocialPlatform
    {
        public PlatformAchievement[] Records = [];
        public readonly List<double> Reports = [];

        public bool IsAuthenticated { get; private set; }

        /// <summary>
        /// Marks the user as authenticated and passes that same true to the callback before
        /// returning.
        /// </summary>
        public void Authenticate(Action<bool> callback) => callback(IsAuthenticated = true);
        public void LoadAchievements(Action<PlatformAchievement[]> callback) => callback(Records);
        public void Report(PlatformAchievement achievement) => Reports.Add(achievement.PercentCompleted);

        public void ShowAchievementsUI()
        {
        }
    }
}
