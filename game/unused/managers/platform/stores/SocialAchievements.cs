/*
 * ConnectUser authenticates the player, loads the store's records and hands them to TakeOver,
 * which fills the lookup from achievement ID to record. The other methods find their record there,
 * so before that IsAchieved returns false and grants have no effect. Changes end in
 * SetAchievementInternal, which updates the record and reports it if the player is authenticated.
 */
using System;
using System.Collections.Generic;

namespace Achievements.Platforms;

/// <summary>Stores achievements in a mobile store, which measures progress in percent. Reports only completed ones.</summary>
public class SocialAchievements(ISocialPlatform store) : IAchievementPlatform
{
    private readonly Dictionary<int, PlatformAchievement> platformAchievementLookup = [];
    private AuthState state;

    public enum AuthState
    {
        None = 0,
        Connecting = 1,
        Connected = 2,
    }

    public void Initialize()
    {
    }

    /// <summary>Connects to the player's account. Further calls are ignored, unless the store has refused the connection.</summary>
    public virtual void ConnectUser(Action<List<Achievement>>? callback)
    {
        if (state != AuthState.None) return;
        state = AuthState.Connecting;
        store.Authenticate(isKnown =>
        {
            // The state stays Connecting until TakeOver has run. A refusal resets it to allow
            // another attempt, without invoking the callback.
            if (isKnown) store.LoadAchievements(records => TakeOver(records, callback));
            else state = AuthState.None;
        });
    }

    public bool IsAchieved(Achievement achievement) => Find(achievement)?.IsCompleted == true;

    public void GrantAchievement(Achievement achievement, Action<bool>? callback)
    {
        if (Find(achievement) is { } record) SetAchievementInternal(record, 100f);
    }

    /// <summary>Reports the current progress, which already includes the given amount.</summary>
    public void IncrementAchievementProgress(Achievement achievement, int amount) =>
        SetAchievementProgress(achievement, achievement.progress, null);

    public void SetAchievementProgress(Achievement achievement, int progress, Action<bool>? callback)
    {
        // With 10 steps, a progress of 9 is ignored, and 10 gives 10 * 100 / 10 = 100 percent.
        if (progress >= achievement.progressSteps) SetAchievementInternal(Find(achievement), progress * 100f / achievement.progressSteps);
    }

    public bool IsConnected() => store.IsAuthenticated;

    public void ShowAchievementsUI()
    {
        if (store.IsAuthenticated) store.ShowAchievementsUI();
    }

    public virtual void SetAchievementInternal(PlatformAchievement? record, float value)
    {
        // Null stands for an achievement that isn't in the lookup, as before the records are
        // loaded.
        if (record is null) return;
        // The record changes even when the player isn't authenticated; only the report is skipped.
        record.PercentCompleted = value;
        if (store.IsAuthenticated) store.Report(record);
    }

    private PlatformAchievement? Find(Achievement achievement) => platformAchievementLookup.GetValueOrDefault(achievement.ID);

    private void TakeOver(PlatformAchievement[] records, Action<List<Achievement>>? callback)
    {
        var known = new List<Achievement>();
        foreach (var definition in Achievement.GetAllAchievements(forceReload: false).Values)
        {
            var identifier = definition.ToIdentifier();
            // An achievement unknown to the store gets a fresh record at 0 percent, so that it can
            // still be found and reported later.
            var record = Array.Find(records, record => record.Id == identifier) ?? new PlatformAchievement(identifier);
            var copy = definition.Copy();
            // Converts percent to steps: 30 percent of 10 steps gives 3. Halves go to the even
            // number, so 50 percent of 5 steps gives 2.
            copy.progress = (int)MathF.Round((float)record.PercentCompleted * copy.progressSteps / 100f);
            platformAchievementLookup[definition.ID] = record;
            known.Add(copy);
        }

        // Set once the lookup is full and before the callback, which can therefore already use it.
        state = AuthState.Connected;
        callback?.Invoke(known);
    }
}
