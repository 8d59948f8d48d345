using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Keeps track of the combatants that fight the hero. He is in combat while there is at least one.</summary>
public sealed class CombatManager : Component
{
    /// <summary>Fades towards 1 in combat, and towards 0 otherwise.</summary>
    public TInterpolator? combatInterpolator;

    private static readonly Singleton<CombatManager> Single =
        new(perScene: true, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<CombatManager>());

    private readonly SafeAction<CombatChangedEventArgs> combatChanged = new();
    private readonly HashSet<ICombatant> combatants = [];
    private bool inCombat;

    /// <summary>Null while the manager's template is loading.</summary>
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

    /// <summary>Removes a combatant. If this ends the fight, the event reports the given outcome.</summary>
    public void RemoveCombatant(ICombatant combatant, CombatExitType exitType)
    {
        if (combatants.Remove(combatant) && UpdateInCombat()) combatChanged.Invoke(CombatChangedEventArgs.Create(exitType, combatant));
    }

    public void RemoveCombatant(ICombatant combatant)
    {
        if (combatants.Remove(combatant) && UpdateInCombat())
            combatChanged.Invoke(CombatChangedEventArgs.Create(exitType: null, combatant: null));
    }

    /// <summary>Removes all combatants without raising an event.</summary>
    public void ResetCombatants()
    {
        combatants.Clear();
        UpdateInCombat();
    }

    /// <summary>Updates whether the hero is in combat. Returns true if this has changed.</summary>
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
        // Combatants are removed before a save is loaded, because those in the save register again.
        SaveManager.OnPreLoad += ResetCombatants;
        SaveManager.OnPostLoad += OnPostLoad;
        Transform.SetParent(ManagerRoot.SceneRoot);
    }

    private void OnPostLoad() => combatInterpolator.OrNull()?.SetT(inCombat ? 1f : 0f);
}
