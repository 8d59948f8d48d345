using System.Collections.Generic;
using Engine;

/// <summary>Collects the enemies that one attack of the hero hits, and unlocks achievements for hitting or killing several.</summary>
public sealed partial class EnemyHitManager : Component
{
    /// <summary>
    /// Number of enemies that one charged attack has to hit for the achievement; <see cref="achievementHeavyKillAmount"/> is the number
    /// that it has to kill.
    /// </summary>
    public int achievementHeavyHitAmount = 3;
    public int achievementHeavyKillAmount = 2;

    public AchievementPingable? achievementHeavyHit;
    public AchievementPingable? achievementHeavyKill;

    private static readonly Singleton<EnemyHitManager> Single =
        new(perScene: true, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<EnemyHitManager>());

    // Hits reported while the manager's template was still loading.
    private static readonly List<EnemyHit> early = [];

    private readonly List<EnemyHit> enemiesHit = new(4);

    static EnemyHitManager() => CleanStart.Register(early.Clear);

    /// <summary>Null while the manager's template is loading.</summary>
    public static EnemyHitManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;

    public static void EnsureExistence() => Single.Ensure();

    public static void RegisterHit(EnemyHit hit)
    {
        if (Instance is { } manager) manager.EnemyWasHit(hit);
        else early.Add(hit);
    }

    public void EnemyWasHit(EnemyHit hit) => enemiesHit.Add(hit);

    protected override void OnStart() => Single.Claim(this, "Enemy Hit Managers");

    private void Initialize()
    {
        Transform.SetParent(ManagerRoot.SceneRoot);
        enemiesHit.AddRange(early);
        early.Clear();
        SaveManager.OnPreLoad += enemiesHit.Clear;
        if (PlayerManager.Fight is not { } fight) return;
        fight.OnBeginAttack += enemiesHit.Clear;
        fight.OnEndAttack += Evaluate;
    }

    private void Evaluate()
    {
        int hits = 0, kills = 0;
        foreach (var hit in enemiesHit)
        {
            if (hit.DamageType != DamageType.PlayerWindupSword) continue;
            hits++;
            if (hit.IsKillingBlow) kills++;
        }

        enemiesHit.Clear();
        if (kills >= achievementHeavyKillAmount) achievementHeavyKill.OrNull()?.SetProgress(1);
        if (hits >= achievementHeavyHitAmount) achievementHeavyHit.OrNull()?.SetProgress(1);
    }
}
