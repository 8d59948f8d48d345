using System;
using System.Collections.Generic;
using System.Linq;

/// <summary>An achievement: the number of required steps, and the player's progress.</summary>
[Serializable]
public sealed partial class Achievement
{
    public const string RESOURCE_PATH = "Achievements/Achievements";

    /// <summary>Identifies the achievement in saves, so it must never change.</summary>
    public int ID;

    public string name = "";

    /// <summary>The highest progress that has been reported to the platform.</summary>
    public int cloudProgress;

    public int progress;
    public int progressSteps = 1;
    public bool hidden;
    public string notes = "";

    /// <summary>The achievement's name on each platform, by <see cref="AchievementPlatform"/>.</summary>
    public string[] platformIdentifier = [];

    private static readonly Dictionary<int, Achievement> cachedAchievements = [];

    static Achievement() => Engine.CleanStart.Register(cachedAchievements.Clear);

    public Achievement()
    {
    }

    /// <summary>Creates an achievement with an unused id.</summary>
    public Achievement(string name) : this()
    {
        this.name = name;
        ID = CreateID();
    }

    public static AchievementPlatform CurrentPlatform => AchievementPlatform.IOS;

    public bool IsAchieved => progress >= progressSteps;

    public int Progress
    {
        get => progress;
        set => progress = value;
    }

    public int CloudProgress
    {
        get => cloudProgress;
        set => cloudProgress = value;
    }

    /// <summary>Returns all achievements of this build by their ids.</summary>
    public static Dictionary<int, Achievement> GetAllAchievements(bool forceReload)
    {
        if (cachedAchievements.Count > 0 && !forceReload) return cachedAchievements;
        if (JSONResource.LoadAsResource<AchivementCollection>(RESOURCE_PATH) is not { } defined) return cachedAchievements;
        cachedAchievements.Clear();
        foreach (var achievement in defined.allAchievements) cachedAchievements[achievement.ID] = achievement;
        return cachedAchievements;
    }

    public static Achievement? Get(int id, bool forceReload = false) => GetAllAchievements(forceReload).GetValueOrDefault(id);

    public Achievement Copy() => new()
    {
        ID = ID,
        name = name,
        cloudProgress = cloudProgress,
        progress = progress,
        progressSteps = progressSteps,
        hidden = hidden,
        notes = notes,
        platformIdentifier = [.. platformIdentifier],
    };

    public bool Compare(Achievement other) => other.ID == ID;

    public string ToIdentifier() => ToIdentifier(CurrentPlatform);

    /// <summary>Returns the achievement's name on a platform, or its own name if the platform has none.</summary>
    public string ToIdentifier(AchievementPlatform platform) =>
        platformIdentifier.ElementAtOrDefault((int)platform) is { Length: > 0 } identifier ? identifier : name;

    public override string ToString() => $"{name} [{progress}/{progressSteps}]";

    private int CreateID()
    {
        var taken = GetAllAchievements(forceReload: false);
        int id;
        do id = Random.Shared.Next(1, int.MaxValue);
        while (taken.ContainsKey(id));
        return id;
    }
}
