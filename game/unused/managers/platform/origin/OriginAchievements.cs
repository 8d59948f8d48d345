/*
 * ConnectUser requests the player's records, and OnAchievementDataReceived matches them by
 * identifier with the game's own definitions and caches the result. IsAchieved answers from that
 * cache alone, so it returns false until a response has arrived. Writes take another path: they
 * end in SetAchievementInternal, which sends an increment and leaves the cache as it is. While
 * OriginManager.OriginSDK is null, requests are skipped.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace QuenbyCore.Platforms;

/// <summary>Stores achievements in the store's client, which adds up the progress itself.</summary>
public sealed class OriginAchievements : IAchievementPlatform
{
    public const int TIMEOUT = 3000;

    private List<Achievement> cachedAchievements = [];
    private Action<List<Achievement>>? receivePlatformDataCallback;
    private bool connected;

    public void Initialize()
    {
    }

    public void ShowAchievementsUI()
    {
    }

    public void ConnectUser(Action<List<Achievement>>? callback)
    {
        // Kept in a field because the response arrives later; another call before then replaces
        // the waiting callback.
        receivePlatformDataCallback = callback;
        OriginManager.OriginSDK?.QueryAchievements(OriginManager.UserId, OriginManager.PersonaId, all: false, [], TIMEOUT,
            OnAchievementDataReceived);
    }

    public bool IsConnected() => connected;
    public bool IsAchieved(Achievement achievement) => cachedAchievements.Find(achievement.Compare)?.IsAchieved == true;
    public void GrantAchievement(Achievement achievement, Action<bool>? callback) =>
        SetAchievementProgress(achievement, achievement.progressSteps, callback);

    public void SetAchievementProgress(Achievement achievement, int progress, Action<bool>? callback)
    {
        Log.DebugNoContext("Setting achievement \"{0}\" to {1}/{2}", achievement.name, progress, achievement.progressSteps);
        // The client adds up increments, so the difference is sent: a target of 7 with 4 already
        // reached sends 3.
        SetAchievementInternal(achievement.ToIdentifier(), progress - achievement.progress);
    }

    public void IncrementAchievementProgress(Achievement achievement, int amount) =>
        SetAchievementInternal(achievement.ToIdentifier(), amount);

    public void SetAchievementInternal(string achievementID, int increment)
    {
        Log.DebugNoContext("Incrementing Origin achievement [{0}] with {1}", achievementID, increment);
        OriginManager.OriginSDK?.GrantAchievement(
            OriginManager.UserId, OriginManager.PersonaId, achievementID, OriginManager.AchievementCode, increment, TIMEOUT,
            AchievementResponse);
    }

    public void AchievementResponse(AchievementT response, OriginErrorT err)
    {
        if (err != OriginErrorT.ORIGIN_SUCCESS) Log.ErrorNoContext("{0}", err);
    }

    public void OnAchievementDataReceived(AchievementSetsT response, OriginErrorT err)
    {
        // A response that arrives after the connection has ended is dropped, and the callback
        // stays stored.
        if (!OriginManager.Initialized) return;
        if (err != OriginErrorT.ORIGIN_SUCCESS)
        {
            Log.ErrorNoContext("Failed requesting stats, {0}", err);
            return;
        }

        Log.DebugNoContext("Received stats and achievements");
        connected = true;
        var records = response.AchievementSet.SelectMany(static set => set.Achievement).ToList();
        cachedAchievements = [];
        foreach (var definition in Achievement.GetAllAchievements(forceReload: false).Values)
        {
            var identifier = definition.ToIdentifier();
            // Definitions without a record in the client are left out of the list.
            if (records.Find(record => record.Id == identifier) is not { } record) continue;
            var known = definition.Copy();
            // The higher value wins, so an outdated record can't lower progress: 5 in the game and
            // 3 in the client give 5.
            known.progress = Math.Max(known.progress, record.Progress);
            cachedAchievements.Add(known);
        }

        // Cleared before the call, so that a callback that calls ConnectUser again doesn't lose
        // its new entry.
        var callback = receivePlatformDataCallback;
        receivePlatformDataCallback = null;
        callback?.Invoke(cachedAchievements);
    }
}
