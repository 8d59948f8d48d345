using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using TimedActivation = ActivatableStateBehaviour.TimedActivation;
using TimedPing = PingableStateBehaviour.TimedPing;

/// <summary>Holds the delayed signals of a scene until they are due, in game time. They are saved with their level.</summary>
public sealed class TriggerManager : ErrorLessStateBehaviour
{
    private const short SceneTriggerManager = -160;

    /// <summary>
    /// Times are rounded. Without this allowance the same delay would last one frame more or less from one moment to the
    /// next, and a loaded game would part from the saved one.
    /// </summary>
    internal const float Rounding = 0.0005f;

    private static readonly Singleton<TriggerManager> Single = new(perScene: true, static manager => manager.Initialize());

    private readonly List<TimedPing> toRemove = [];
    private OrderedList<TimedActivation> timedActivations = [];
    private OrderedList<TimedPing> timedPings = [];

    public static TriggerManager Instance => Single.Ensure()!;

    public override short Identifier
    {
        get => SceneTriggerManager;
        set { }
    }

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Managed;

    public bool HasTimedActivations => timedActivations.Count > 0;
    public bool HasTimedPings => timedPings.Count > 0;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Shows a change when it is due: at once during the pass after a load.</summary>
    public static void Enqueue(in TimedActivation activation)
    {
        if (ActivatableManager.IsPropagating || activation.ShouldActivate(Time.Now)) activation.Activate();
        else Instance.timedActivations.Add(activation);
    }

    /// <summary>Delivers a ping when it is due. During the pass after a load there are none.</summary>
    public static void Enqueue(in TimedPing ping)
    {
        if (ActivatableManager.IsPropagating) return;
        if (ping.ShouldBePinged(Time.Now)) ping.Ping();
        else Instance.timedPings.Add(ping);
    }

    /// <summary>Cancels the waiting pings of a sender; those that are due in this frame still arrive.</summary>
    public static void RemoveBySender(ErrorLessStateBehaviour sender)
    {
        var manager = Instance;
        foreach (var ping in manager.timedPings)
            if (ReferenceEquals(ping.Sender, sender)) manager.toRemove.Add(ping);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (Single.Claim(this)) return;
        this.Warning("Multiple TriggerManager Managers in scene.");
        Destroy();
    }

    protected override void OnFrame()
    {
        if (timedActivations.Count > 0) ShowDue();
        if (timedPings.Count > 0) DeliverDue();
    }

    // What a receiver sends on joins the queues while they are worked off: only what was there before is counted.
    private void ShowDue()
    {
        var now = Time.Now + Rounding;
        for (var waiting = timedActivations.Count; waiting > 0 && timedActivations.Count > 0 && timedActivations.First.ShouldActivate(now); waiting--)
        {
            // Out first: one that fails must not come again in every frame.
            var activation = timedActivations.Unqueue();
            try
            {
                activation.Activate();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, activation.Receiver);
            }
        }
    }

    private void DeliverDue()
    {
        var now = Time.Now + Rounding;
        for (var waiting = timedPings.Count; waiting > 0 && timedPings.Count > 0 && timedPings.First.ShouldBePinged(now); waiting--)
        {
            var ping = timedPings.Unqueue();
            try
            {
                ping.Ping();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, ping.Receiver);
            }
        }

        foreach (var ping in toRemove) timedPings.Remove(ping);
        toRemove.Clear();
    }

    public override void GetState(IWriter writer)
    {
        var count = CountSaved(timedActivations, static activation => IsSaved(activation), byte.MaxValue);
        writer.Write((byte)count);
        foreach (var activation in timedActivations)
        {
            if (count == 0) break;
            if (!IsSaved(activation)) continue;
            activation.Write(writer);
            count--;
        }

        // What has been cancelled must not come back with a load.
        count = CountSaved(timedPings, ping => IsSaved(ping) && !toRemove.Contains(ping), ushort.MaxValue);
        writer.Write((ushort)count);
        foreach (var ping in timedPings)
        {
            if (count == 0) break;
            if (!IsSaved(ping) || toRemove.Contains(ping)) continue;
            ping.Write(writer);
            count--;
        }
    }

    public override void SetState(IReader reader)
    {
        int count = reader.ReadByte();
        Forget(timedActivations, static activation => IsSaved(activation) || !activation.Receiver.Exists());
        timedActivations.Capacity = Math.Max(timedActivations.Capacity, count);
        for (var i = 0; i < count; i++)
            if (TimedActivation.Read(reader) is { IsValid: true } activation) timedActivations.Add(activation);

        count = reader.ReadUInt16();
        Forget(timedPings, static ping => IsSaved(ping) || !ping.Receiver.Exists());
        timedPings.Capacity = Math.Max(timedPings.Capacity, count);
        for (var i = 0; i < count; i++)
        {
            if (TimedPing.Read(reader) is { IsValid: true } ping) timedPings.Add(ping);
            else Log.ErrorNoContext("Read invalid timed ping. Index {0}.", i);
        }
    }

    private static bool IsSaved(in TimedActivation activation) => activation.Receiver.Exists() && !activation.IsReceiverIgnore;
    private static bool IsSaved(in TimedPing ping) => ping.Receiver.Exists() && !ping.IsReceiverIgnore;

    private int CountSaved<T>(OrderedList<T> queue, Predicate<T> isSaved, int most) where T : IComparable<T>
    {
        var count = 0;
        foreach (var signal in queue)
            if (isSaved(signal)) count++;
        if (count <= most) return count;
        this.Error("{0} signals are waiting, and a save holds {1} of a kind: the later ones are left out.", count, most);
        return most;
    }

    // What saves pass over, a load leaves in place.
    private static void Forget<T>(OrderedList<T> queue, Predicate<T> isForgotten) where T : IComparable<T>
    {
        for (var i = queue.Count - 1; i >= 0; i--)
            if (isForgotten(queue[i])) queue.RemoveAt(i);
    }

    private void Initialize()
    {
        timedActivations = [];
        timedPings = [];
        Transform.SetParent(ManagerRoot.SceneRoot);
    }
}
