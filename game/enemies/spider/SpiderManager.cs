using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Distributes all fighting spiders around the hero, and makes them attack in turn.</summary>
public sealed partial class SpiderManager : Component
{
    public bool blockingEnabled = true;
    public bool attackEnabled = true;
    public bool attackPredictionEnabled = true;

    /// <summary>Minimum time before the spiders are distributed again, in seconds.</summary>
    public float flankTargetUpdateDelay = 2f;

    /// <summary>Time between two attacks in seconds.</summary>
    public float attackDelay = 2f;

    /// <summary>
    /// Maximum distance along each axis between the hero and the centre of the circles on which the spiders stand. The centre is chosen at
    /// random.
    /// </summary>
    public float goalRandomRange = 2f;

    private static readonly Singleton<SpiderManager> Single = new(perScene: true, static manager => manager.Initialize());

    private readonly List<Spider> activeSpiders = [];
    private Spider? attacker;
    private float nextTarget = float.NegativeInfinity;
    private float nextAttack;
    private bool updateRequested;

    public static SpiderManager Instance => Single.Ensure()!;
    public static bool Exist => Single.Current is not null;

    public IReadOnlyList<Spider> ActiveSpiders => activeSpiders;

    /// <summary>The spider that was sent to attack last.</summary>
    public Spider? Attacker => attacker.OrNull();

    public static void EnsureExistence() => Single.Ensure();

    public void ActivateSpider(Spider spider)
    {
        if (!activeSpiders.Contains(spider))
        {
            activeSpiders.Add(spider);
            updateRequested = true;
        }

        CountSpiders();
        CombatManager.Instance?.AddCombatant(spider);
    }

    public void RemoveSpider(Spider spider)
    {
        updateRequested |= activeSpiders.Remove(spider);
        CountSpiders();
    }

    public void DeactivateSpider(Spider spider)
    {
        RemoveSpider(spider);
        CombatManager.Instance?.RemoveCombatant(spider);
    }

    public void DeactivateSpider(Spider spider, CombatExitType exitType)
    {
        RemoveSpider(spider);
        CombatManager.Instance?.RemoveCombatant(spider, exitType);
    }

    /// <summary>Requests new positions for the spiders.</summary>
    public void SetDirty() => updateRequested = true;

    protected override void OnStart() => Single.Claim(this, "Spider Managers");

    protected override void OnFrame()
    {
        if (activeSpiders.Count == 0) return;
        if (updateRequested && Time.Now > nextTarget)
        {
            SetTargets();
            updateRequested = false;
            nextTarget = Time.Now + flankTargetUpdateDelay;
        }

        if (Time.Now >= nextAttack) UpdateAttacker();
    }

    private void Initialize() => Transform.SetParent(ManagerRoot.SceneRoot);

    private void CountSpiders() => VariableManager.Set(Variable.SpidersInCombat, (byte)Math.Min(activeSpiders.Count, byte.MaxValue));

    /// <summary>Makes the best-positioned spider attack. If none can attack, the search is repeated in the next frame.</summary>
    private void UpdateAttacker()
    {
        attacker = null;
        var best = float.NegativeInfinity;
        Vector2 ahead = PlayerManager.Forward.xz(), hero = PlayerManager.Position.xz();
        foreach (var spider in activeSpiders)
        {
            var candidate = new AttackSpider(spider, ahead, hero);
            // Whether the spider can attack is checked last, because this takes more time.
            if (candidate.AttackWeight <= best || !candidate.CanAttack) continue;
            (best, attacker) = (candidate.AttackWeight, spider);
        }

        if (attacker is null || !attackEnabled) return;
        attacker.Attack();
        nextAttack = Time.Now + attackDelay;
    }
}
