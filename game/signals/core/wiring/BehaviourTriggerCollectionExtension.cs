using System.Diagnostics.CodeAnalysis;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Questions about an output that may be missing.</summary>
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

    /// <summary>Makes pings of all activation wires; true when there were any.</summary>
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

    /// <summary>A sender with activation targets has to be saved, so that it can say its level again.</summary>
    public static IIdentifiableStateType GetStateType(this BehaviourTriggerCollection? collection,
        IIdentifiableStateType defaultStateType) =>
        collection.HasActivatableTargets() ? IIdentifiableStateType.Normal : defaultStateType;
}
