using System.Diagnostics.CodeAnalysis;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Queries for outputs that may be null.</summary>
public static class BehaviourTriggerCollectionExtension
{
    public static bool HasTargets([NotNullWhen(true)] this BehaviourTriggerCollection? collection) =>
        collection?.collection is { Length: > 0 };

    public static bool HasActivatableTargets([NotNullWhen(true)] this BehaviourTriggerCollection? collection)
    {
        if (collection is null) return false;
        foreach (var trigger in collection)
            if (trigger.targetType == BehaviourTargetType.Activate && trigger.target.Exists()) return true;
        return false;
    }

    public static bool HasPingableTargets([NotNullWhen(true)] this BehaviourTriggerCollection? collection)
    {
        if (collection is null) return false;
        foreach (var trigger in collection)
            if (trigger.targetType == BehaviourTargetType.Ping && (trigger.pingParameter?.pingableTarget).Exists()) return true;
        return false;
    }

    /// <summary>Converts all activation wires to ping wires. Returns true if there were any.</summary>
    public static bool SetActivatableTargetsToPingable(this BehaviourTriggerCollection? collection)
    {
        var changed = false;
        if (collection is null) return changed;
        foreach (var trigger in collection)
        {
            if (trigger.targetType != BehaviourTargetType.Activate) continue;
            trigger.target = null;
            trigger.targetType = BehaviourTargetType.Ping;
            changed = true;
        }

        return changed;
    }

    /// <summary>
    /// Returns how a sender is saved. Senders with activation wires must be saved, to repeat their signals after loading a save.
    /// </summary>
    public static IIdentifiableStateType GetStateType(this BehaviourTriggerCollection? collection,
        IIdentifiableStateType defaultStateType) =>
        collection.HasActivatableTargets() ? IIdentifiableStateType.Normal : defaultStateType;
}
