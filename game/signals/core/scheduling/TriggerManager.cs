using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using TimedActivation = ActivatableStateBehaviour.TimedActivation;
using TimedPing = PingableStateBehaviour.TimedPing;

/// <summary>Stores the delayed signals of a scene until they are due, in game time. They are saved with the level.</summary>
public sealed class TriggerManager : ErrorLessStateBehaviour
{
    private const short SceneTriggerManager = -160;

    /// <summary>
    /// Tolerance for rounding errors, in seconds. Without it, the same delay could sometimes last one frame longer, and a loaded game would
    /// differ from the saved one.
    /// </summary>
    internal const float Rounding = 0.0005f;

    private static readonly Singleton<TriggerManager> Single = new(perScene: true, static manager => manager.Initialize());

    private readonly List<TimedPing> toRemove = [];

    /// <summary>
    /// The states that receivers with a pending change showed when the game was saved. They stay visible until the change takes effect.
    /// </summary>
    private readonly Dictionary<ActivatableStateBehaviour, bool> seenWhenSaved = [];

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

    /// <summary>
    /// Changes a receiver's visible state when the change is due. While signals are repeated after loading a save, the state changes
    /// immediately, unless the change was still pending when the game was saved.
    /// </summary>
    public static void Enqueue(in TimedActivation activation)
    {
        if (ActivatableManager.IsPropagating) Instance.ShowAsSaved(activation);
        else if (!Instance.Overtakes(activation)) return;
        else if (activation.ShouldActivate(Time.Now)) activation.Activate();
        else Instance.timedActivations.Add(activation);
    }

    /// <summary>
    /// Delivers a ping immediately or when it is due. Ignores pings while signals are being repeated after loading a save, because only
    /// activations are repeated.
    /// </summary>
    public static void Enqueue(in TimedPing ping)
    {
        if (ActivatableManager.IsPropagating) return;
        if (ping.ShouldBePinged(Time.Now)) ping.Ping();
        else Instance.timedPings.Add(ping);
    }

    /// <summary>Cancels a sender's pending pings, except those due in this frame.</summary>
    public static void RemoveBySender(ErrorLessStateBehaviour sender)
    {
        var manager = Instance;
        foreach (var ping in manager.timedPings)
            if (ReferenceEquals(ping.Sender, sender)) manager.toRemove.Add(ping);
    }

    /// <summary>
    /// Called when all signals have been repeated after loading a save. Restores the visible state of the receivers to which no signal was
    /// sent.
    /// </summary>
    internal void EndPass()
    {
        foreach (var receiver in seenWhenSaved.Keys.ToArray())
            ShowAsSaved(new TimedActivation(null, receiver, receiver.AppearEnabled, default));
    }

    /// <summary>
    /// Cancels older changes of the same receiver that are due after the new change, because the receiver would otherwise end up in an
    /// outdated state. Returns false if the new change makes no difference.
    /// </summary>
    private bool Overtakes(in TimedActivation activation)
    {
        var receiver = activation.Receiver!;
        var mayOvertake = activation.Priority.primaryNiceness < receiver.latestChange;
        receiver.latestChange = activation.Priority.primaryNiceness;
        if (!mayOvertake) return true;

        for (var i = timedActivations.Count - 1; i >= 0; i--)
        {
            var waiting = timedActivations[i];
            if (!ReferenceEquals(waiting.Receiver, receiver)) continue;
            if (waiting.CompareTo(activation) <= 0) return waiting.Enabled != activation.Enabled;
            timedActivations.RemoveAt(i);
        }

        return receiver.AppearEnabled != activation.Enabled;
    }

    private void ShowAsSaved(in TimedActivation activation)
    {
        if (activation.Receiver is { } receiver && seenWhenSaved.Remove(receiver, out var seen))
            Show(new TimedActivation(activation.Sender, receiver, seen, activation.Priority));
        else Show(activation);
    }

    protected override void OnStart()
    {
        base.OnStart();
        Single.Claim(this, "TriggerManager Managers");
    }

    protected override void OnFrame()
    {
        if (timedActivations.Count > 0) ShowDue();
        if (timedPings.Count > 0) DeliverDue();
    }

    // Receivers may add new signals during the loop. Only those that were already in the queue are processed in this frame.
    private void ShowDue()
    {
        var now = Time.Now + Rounding;
        for (var waiting = timedActivations.Count; waiting > 0 && timedActivations.Count > 0
            && timedActivations.First.ShouldActivate(now); waiting--)
            Show(timedActivations.Unqueue());
    }

    private static void Show(in TimedActivation activation)
    {
        try
        {
            activation.Activate();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, activation.Receiver);
        }
    }

    private void DeliverDue()
    {
        var now = Time.Now + Rounding;
        for (var waiting = timedPings.Count; waiting > 0 && timedPings.Count > 0 && timedPings.First.ShouldBePinged(now); waiting--)
        {
            // Removed before the call, so that a ping that fails isn't repeated in every frame.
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
        var activations = timedActivations.Where(static activation => !activation.IsReceiverIgnore).ToList();
        writer.Write((byte)Limit(activations, byte.MaxValue));
        foreach (var activation in activations) activation.Write(writer);

        // Cancelled pings must not return when the save is loaded. Neither must those that end with the hero's visit: if the game is closed
        // on his way back, it continues here, and SetState can't distinguish that from the same visit.
        var isLeaving = SceneManager.CurrentWay is Way.Gate or Way.Door;
        var pings = timedPings.Where(ping => !ping.IsReceiverIgnore && !toRemove.Contains(ping) && !(isLeaving && EndsWithVisit(ping)))
            .ToList();
        writer.Write((ushort)Limit(pings, ushort.MaxValue));
        foreach (var ping in pings) ping.Write(writer);
    }

    public override void SetState(IReader reader)
    {
        int count = reader.ReadByte();
        KeepUnsaved(timedActivations, static activation => activation.IsReceiverIgnore);
        timedActivations.Capacity = Math.Max(timedActivations.Capacity, count);
        seenWhenSaved.Clear();
        for (var i = 0; i < count && HasMore(reader, i, count); i++)
        {
            if (TimedActivation.Read(reader) is not { IsValid: true } activation) continue;
            timedActivations.Add(activation);
            activation.Receiver!.latestChange = activation.Priority.primaryNiceness;
            // The receiver's saved state already includes this delayed change. Until the change is due, the receiver must look as it did
            // before, so the opposite state is stored for its appearance.
            seenWhenSaved.TryAdd(activation.Receiver!, !activation.Enabled);
        }

        // In older saves, there can still be pings of an earlier visit. Those that let the hero go are needed if he is still held.
        var isNewVisit = SceneManager.CurrentWay is Way.Gate or Way.Door or Way.Restart;
        var isHeld = PlayerManager.InState(PlayerState.Waiting);
        count = reader.ReadUInt16();
        KeepUnsaved(timedPings, static ping => ping.IsReceiverIgnore);
        timedPings.Capacity = Math.Max(timedPings.Capacity, count);
        for (var i = 0; i < count && HasMore(reader, i, count); i++)
        {
            if (TimedPing.Read(reader) is { IsValid: true } ping)
            {
                var isOutdated = isNewVisit && EndsWithVisit(ping) && !(isHeld && ping.Receiver is PlayerStatePingable);
                if (!isOutdated) timedPings.Add(ping);
            }
            else Log.ErrorNoContext("Read invalid timed ping. Index {0}.", i);
        }
    }

    /// <summary>
    /// Whether a ping is only valid during the visit in which it was sent. After a second knock at a door, for example, it would take the
    /// hero away again as soon as he comes back, or free him from whatever holds him next, such as a lift. This includes pings to relays
    /// that lead him away, like those of the doors.
    /// </summary>
    private static bool EndsWithVisit(in TimedPing ping) => ping.Receiver is PlayerStatePingable || LeadsAway(ping.Receiver)
        || (ping is { HasValue: false, Receiver: (PingableRelay or VariablePingableRelay) and var relay }
            && relay.Receivers.Any(LeadsAway));

    private static bool LeadsAway(IActivationNode? receiver) => receiver is ChangeLevelPingable or SceneLoaderPingable;

    private static bool HasMore(IReader reader, int read, int count)
    {
        if (reader.HasMore()) return true;
        Log.ErrorNoContext("The save is damaged: it should contain {0} delayed signals, but contains {1}.", count, read);
        return false;
    }

    private int Limit<T>(List<T> signals, int most)
    {
        if (signals.Count <= most) return signals.Count;
        this.Error(
            "There are {0} delayed signals of the type {1}, but only the first {2} can be saved.",
            signals.Count, typeof(T).Name, most);
        signals.RemoveRange(most, signals.Count - most);
        return most;
    }

    // Signals to receivers that aren't saved stay in the queue, because they aren't part of the save that is being loaded.
    private static void KeepUnsaved<T>(OrderedList<T> queue, Predicate<T> isUnsaved) where T : IComparable<T>
    {
        for (var i = queue.Count - 1; i >= 0; i--)
            if (!isUnsaved(queue[i])) queue.RemoveAt(i);
    }

    private void Initialize()
    {
        timedActivations = [];
        timedPings = [];
        Transform.SetParent(ManagerRoot.SceneRoot);
    }
}
