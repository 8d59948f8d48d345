using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>The hero is in combat while anybody is registered here as fighting him.</summary>
public sealed class CombatManager : Component
{
    /// <summary>Moves towards 1 in combat, towards 0 outside.</summary>
    public TInterpolator? combatInterpolator;

    private static readonly Singleton<CombatManager> Single =
        new(perScene: true, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<CombatManager>());

    private readonly SafeAction<CombatChangedEventArgs> combatChanged = new();
    private readonly HashSet<ICombatant> combatants = [];
    private bool inCombat;

    /// <summary>Missing only while its template is still loading.</summary>
    public static CombatManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;
    public static bool InCombat => Single.Current?.inCombat == true;

    public static event Action<CombatChangedEventArgs> CombatChanged
    {
        add => Instance?.combatChanged.Subscribe(value);
        remove => Single.Current?.combatChanged.Unsubscribe(value);
    }

    public HashSet<ICombatant> Combatants => combatants;

    public static void EnsureExistence() => Single.Ensure();

    public void AddCombatant(ICombatant combatant)
    {
        if (combatants.Add(combatant) && UpdateInCombat()) combatChanged.Invoke(CombatChangedEventArgs.Create(combatant));
    }

    /// <summary>The end of a fight whose outcome is known.</summary>
    public void RemoveCombatant(ICombatant combatant, CombatExitType exitType)
    {
        if (combatants.Remove(combatant) && UpdateInCombat()) combatChanged.Invoke(CombatChangedEventArgs.Create(exitType, combatant));
    }

    public void RemoveCombatant(ICombatant combatant)
    {
        if (combatants.Remove(combatant) && UpdateInCombat())
            combatChanged.Invoke(CombatChangedEventArgs.Create(exitType: null, combatant: null));
    }

    /// <summary>Forgets everyone and tells nobody.</summary>
    public void ResetCombatants()
    {
        combatants.Clear();
        UpdateInCombat();
    }

    /// <summary>True when a fight has begun or ended.</summary>
    public bool UpdateInCombat()
    {
        var isFighting = combatants.Count > 0;
        if (isFighting == inCombat) return false;
        inCombat = isFighting;
        combatInterpolator.OrNull()?.SetTarget(inCombat ? 1f : 0f);
        return true;
    }

    protected override void OnStart() => Single.Claim(this, "Combat Managers");

    private void Initialize()
    {
        // Those who fought when the game was saved register again while they are loaded.
        SaveManager.OnPreLoad += ResetCombatants;
        SaveManager.OnPostLoad += OnPostLoad;
        Transform.SetParent(ManagerRoot.SceneRoot);
    }

    private void OnPostLoad() => combatInterpolator.OrNull()?.SetT(inCombat ? 1f : 0f);
}
