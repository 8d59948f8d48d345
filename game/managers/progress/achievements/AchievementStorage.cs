using System;
using System.Collections.Generic;
using QuenbyCore.State;

/// <summary>Stores the player's progress in copies of the achievements, so that their definitions don't change.</summary>
public sealed class AchievementStorage
{
    private readonly Dictionary<int, Achievement> currentAchievements = [];

    /// <summary>Saved progress of achievements that this build doesn't define, kept for other builds.</summary>
    private readonly Dictionary<int, (int Progress, int Steps)> unknown = [];

    public AchievementStorage()
    {
        foreach (var (id, achievement) in Achievement.GetAllAchievements(forceReload: false))
            currentAchievements.Add(id, achievement.Copy());
    }

    public Dictionary<int, Achievement> CurrentAchievements => currentAchievements;

    /// <summary>Returns the player's copy of an achievement, or null if this build doesn't define it.</summary>
    public Achievement? GetAchievementInstance(int id)
    {
        if (currentAchievements.TryGetValue(id, out var known)) return known;
        if (Achievement.Get(id) is not { } definition) return null;
        return currentAchievements[id] = definition.Copy();
    }

    public Achievement? GetAchievementInstance(Achievement achievement) => GetAchievementInstance(achievement.ID);

    /// <summary>
    /// Stores the achievement progress that the platform has reported. Returns false if this build contains none of the reported
    /// achievements.
    /// </summary>
    public bool CloudUpdate(List<Achievement> cloudAchievements)
    {
        var hasMatched = false;
        foreach (var told in cloudAchievements)
        {
            if (GetAchievementInstance(told) is not { } own) continue;
            own.cloudProgress = Math.Max(told.cloudProgress, told.progress);
            hasMatched = true;
        }

        return hasMatched;
    }

    public void Clear()
    {
        foreach (var achievement in currentAchievements.Values) achievement.progress = 0;
        unknown.Clear();
    }

    public void GetState(IWriter writer)
    {
        writer.Write(currentAchievements.Count + unknown.Count);
        foreach (var achievement in currentAchievements.Values)
            Write(writer, achievement.ID, achievement.progress, achievement.progressSteps);
        foreach (var (id, (progress, steps)) in unknown) Write(writer, id, progress, steps);
    }

    public void SetState(IReader reader)
    {
        for (var count = reader.ReadInt32(); count > 0 && reader.HasMore(); count--)
        {
            int id = reader.ReadInt32(), progress = reader.ReadInt32(), steps = reader.ReadInt32();
            if (GetAchievementInstance(id) is { } achievement) (achievement.progress, achievement.progressSteps) = (progress, steps);
            else unknown[id] = (progress, steps);
        }
    }

    private static void Write(IWriter writer, int id, int progress, int steps)
    {
        writer.Write(id);
        writer.Write(progress);
        writer.Write(steps);
    }
}
