using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Spreads all spiders that fight the hero around him, and sends one after another to attack.</summary>
public sealed partial class SpiderManager : Component
{
    public bool blockingEnabled = true;
    public bool attackEnabled = true;
    public bool attackPredictionEnabled = true;

    /// <summary>The least time between two new line-ups.</summary>
    public float flankTargetUpdateDelay = 2f;

    /// <summary>The time between two attacks.</summary>
    public float attackDelay = 2f;

    /// <summary>How far the middle of the circles strays from the hero.</summary>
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

    /// <summary>The one that was sent last.</summary>
    public Spider? Attacker => attacker.OrNull();

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>It fights from now on.</summary>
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

    /// <summary>Somebody wants a new place.</summary>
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

    /// <summary>Sends the best placed one. As long as nobody can attack, the next frame looks again.</summary>
    private void UpdateAttacker()
    {
        attacker = null;
        var best = float.NegativeInfinity;
        Vector2 ahead = PlayerManager.Forward.xz(), hero = PlayerManager.Position.xz();
        foreach (var spider in activeSpiders)
        {
            var candidate = new AttackSpider(spider, ahead, hero);
            // Whether it could is the dearer question.
            if (candidate.AttackWeight <= best || !candidate.CanAttack) continue;
            (best, attacker) = (candidate.AttackWeight, spider);
        }

        if (attacker is null || !attackEnabled) return;
        attacker.Attack();
        nextAttack = Time.Now + attackDelay;
    }
}
