using Engine;

/// <summary>Counts what the player has achieved.</summary>
public sealed class AchievementManager : Component, IStateClearable
{
    private static readonly Singleton<AchievementManager> Single = new(perScene: false, static manager => manager.Initialize());

    public static AchievementManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    public static void EnsureExistence() => Single.Ensure();

    public void SetProgress(int achievementID, int progress)
    {
    }

    public void AddProgress(int achievementID, int amount)
    {
    }

    public void ClearState()
    {
    }

    private void Initialize() => Transform.SetParent(ManagerRoot.PersistentRoot);
}
