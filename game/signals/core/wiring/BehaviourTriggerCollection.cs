using System;
using System.Collections;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>A named output with its wires, which transmit a signal in order.</summary>
[Serializable]
public sealed class BehaviourTriggerCollection : IEnumerable<BehaviourTrigger>
{
    // The state of the signal that is being sent: the number of wires that it has passed, and whether it was stopped because its wires form
    // a loop. Both fields are reset when the signal ends.
    private static int depth;
    private static bool isCutOff;

    public string name;
    public BehaviourTrigger?[] collection = [];

    public BehaviourTriggerCollection() : this("")
    {
    }

    public BehaviourTriggerCollection(string name) => this.name = name;

    /// <summary>The receivers of all wires, including those of pings.</summary>
    public IEnumerable<IActivationNode> Receivers
    {
        get
        {
            foreach (var trigger in this)
                if (trigger.Target is { } target && Liveness.IsAlive(target)) yield return target;
        }
    }

    public void Add(ActivatableStateBehaviour activatable) => Add(new BehaviourTrigger(activatable));
    public void Add(PingableStateBehaviour pingable) =>
        Add(new BehaviourTrigger { pingParameter = new PingParameter { pingableTarget = pingable } });
    public void Add(BehaviourTrigger trigger) => ArrayUtility.Add(ref collection, trigger);

    public void Invoke(ErrorLessStateBehaviour? sender, bool activated, float addedAnimationDelay)
    {
        for (var i = 0; i < collection.Length; i++)
            if (collection[i] is { } trigger) Fire(trigger, sender, activated, addedAnimationDelay, i);
    }

    /// <summary>
    /// Repeats an activation after loading a save. Pings aren't repeated, because their receivers have saved the effects.
    /// </summary>
    public void Propagate(ErrorLessStateBehaviour sender, bool activated, float addedAnimationDelay)
    {
        if (!ActivatableManager.IsPropagating) sender.Warning("Propagate called outside propagation loop");
        for (var i = 0; i < collection.Length; i++)
            if (collection[i] is { targetType: BehaviourTargetType.Activate } trigger)
                Fire(trigger, sender, activated, addedAnimationDelay, i);
    }

    public IEnumerator<BehaviourTrigger> GetEnumerator()
    {
        foreach (var trigger in collection)
            if (trigger is not null) yield return trigger;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private static void Fire(BehaviourTrigger trigger, ErrorLessStateBehaviour? sender, bool activated, float addedAnimationDelay,
        int index)
    {
        if (isCutOff) return;
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack())
        {
            isCutOff = true;
            Log.Error(sender, "The signal of {0} is stopped, because it triggers itself endlessly. Add a delay to a wire in this loop.",
                sender?.Name);
            return;
        }

        depth++;
        try
        {
            trigger.Invoke(sender, activated, addedAnimationDelay, index);
        }
        catch (Exception error)
        {
            // If one receiver fails, the others must still receive the signal.
            EngineLog.Exception(error, trigger.Target);
        }
        finally
        {
            if (--depth == 0) isCutOff = false;
        }
    }
}
