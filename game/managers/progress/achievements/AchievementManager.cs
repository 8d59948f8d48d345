using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Counts the player's progress in achievements and reports it to the platform. Progress never decreases, except for a new game.
/// </summary>
public sealed class AchievementManager : Component, IState, IStateClearable
{
    private static readonly Singleton<AchievementManager> Single = new(perScene: false, static manager => manager.Initialize());

    private readonly SafeAction<Achievement> onAchievementChanged = new();
    private IAchievementPlatform? platform;
    private AchievementStorage storage = null!;
    private bool achievementsEnabled = true;

    public static AchievementManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;
    public static bool IsConnected => Single.Current is { IsRunning: true } manager && manager.platform!.IsConnected();

    public event Action<Achievement> OnAchievementChanged
    {
        add => onAchievementChanged.Subscribe(value);
        remove => onAchievementChanged.Unsubscribe(value);
    }

    public bool IsAchievementsEnabled => achievementsEnabled;
    public bool CheckPlatform => platform is not null;
    public AchievementStorage Storage => storage;

    private bool IsRunning => achievementsEnabled && platform is not null;

    public static void EnsureExistence() => Single.Ensure();

    public void SetProgress(int achievementID, int progress)
    {
        if (!IsRunning || !IsStep(achievementID, progress, out var achievement, out var reached)) return;

        // The platform is notified before the new progress is stored, because some platforms need the difference to the old progress.
        if (reached > achievement.cloudProgress)
        {
            achievement.cloudProgress = reached;
            if (reached >= achievement.progressSteps) platform!.GrantAchievement(achievement, null);
            else platform!.SetAchievementProgress(achievement, reached, null);
        }

        achievement.progress = reached;
        onAchievementChanged.Invoke(achievement);
    }

    public void AddProgress(int achievementID, int amount)
    {
        if (!IsRunning || storage.GetAchievementInstance(achievementID) is not { } known) return;
        if (!IsStep(achievementID, (int)Math.Clamp((long)known.progress + amount, 0, int.MaxValue), out var achievement, out var reached))
            return;
        achievement.progress = reached;
        if (reached > achievement.cloudProgress)
        {
            achievement.cloudProgress = reached;
            platform!.IncrementAchievementProgress(achievement, amount);
        }

        onAchievementChanged.Invoke(achievement);
    }

    public void ConnectUser() => ConnectUser(null);

    /// <summary>Requests the player's achievements from the platform, and reports all progress that it doesn't have yet.</summary>
    public void ConnectUser(Action<List<Achievement>>? callback)
    {
        if (!IsRunning) return;
        platform!.ConnectUser(told =>
        {
            OnReceivePlatformAchievementData(told);
            callback?.Invoke(told);
        });
    }

    public void WipeAllProgress()
    {
        if (!IsRunning) return;
        foreach (var achievement in new List<Achievement>(storage.CurrentAchievements.Values))
        {
            platform!.SetAchievementProgress(achievement, 0, null);
            onAchievementChanged.Invoke(achievement);
        }

        storage.Clear();
    }

    public void GetState(IWriter writer) => storage.GetState(writer);
    public void SetState(IReader reader) => storage.SetState(reader);
    public void ClearState() => storage.Clear();

    protected override void OnStart()
    {
        if (!Single.Claim(this)) Destroy();
    }

    private void Initialize()
    {
        OnAchievementChanged += AnalyticsManager.OnAchievementChanged;
        if (CommandLineArgumentUtility.ContainsArgument("-noachievements")) achievementsEnabled = false;
        storage = new AchievementStorage();
        Transform.SetParent(ManagerRoot.PersistentRoot);
        platform = new LogAchievements();
    }

    /// <summary>Returns whether the given progress is higher than the current one.</summary>
    private bool IsStep(int id, int progress, out Achievement achievement, out int reached)
    {
        achievement = storage.GetAchievementInstance(id)!;
        reached = achievement is null ? 0 : Math.Clamp(progress, 0, Math.Max(achievement.progressSteps, 0));
        return achievement is not null && reached > achievement.progress;
    }

    private void OnReceivePlatformAchievementData(List<Achievement> told)
    {
        storage.CloudUpdate(told);
        foreach (var achievement in storage.CurrentAchievements.Values)
        {
            if (achievement.progress > achievement.cloudProgress)
                platform!.IncrementAchievementProgress(achievement, achievement.progress - achievement.cloudProgress);
            var isComplete = achievement.IsAchieved || achievement.cloudProgress == achievement.progressSteps;
            if (!platform!.IsAchieved(achievement) && isComplete) platform.GrantAchievement(achievement, null);
        }
    }
}
