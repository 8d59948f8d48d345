using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// Manages all senders of a scene. After loading a save, it lets them repeat their signals, so that all receivers return to their previous
/// states. It also starts to load the saved state of a newly opened level.
/// </summary>
public sealed class ActivatableManager : Component
{
    private static readonly Singleton<ActivatableManager> Single = new(perScene: true, static manager => manager.Initialize());

    private readonly GuardedAction onPropagated = new();
    private readonly HashSet<ActivatableStateBehaviour> dirtySet = [];
    private readonly List<IActivationNode> senders = [];

    /// <summary>
    /// All receivers that have senders, with their saved states. Only used while signals are repeated after loading a save.
    /// </summary>
    private Dictionary<ActivatableStateBehaviour, bool> heard = [];

    private bool isPropagating;
    private bool hasPropagated;

    public static ActivatableManager Instance => Single.Ensure()!;
    public static bool IsManagerLoaded => Single.Current is not null;

    /// <summary>Whether the senders are repeating their signals after loading a save.</summary>
    public static bool IsPropagating => Instance.isPropagating;

    public static bool HasPropagated => Instance.hasPropagated;

    public static event Action OnPropagated
    {
        add => Instance.onPropagated.Subscribe(value);
        remove => Instance.onPropagated.Unsubscribe(value);
    }

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>
    /// Creates this manager if necessary, because a level with receivers needs it to load their state. The receiver isn't stored here: it
    /// is found through its senders.
    /// </summary>
    public static void RegisterReceiver(ActivatableStateBehaviour receiver)
    {
        if (receiver.HasValidID()) EnsureExistence();
        else receiver.Error("{0} attempted to register reciever with invalid id {1}", receiver.Name, receiver.Identifier);
    }

    /// <summary>Registers a sender. If it isn't saved, it doesn't repeat its signals after loading a save.</summary>
    public static void RegisterSender(IActivationNode sender)
    {
        if (sender is not ErrorLessStateBehaviour behaviour || !behaviour.Exists()) Instance.senders.Add(sender);
        else if (!behaviour.HasValidID())
            behaviour.Error("{0} attempted to register sender with invalid id {1}", behaviour.Name, behaviour.Identifier);
        else if (!behaviour.IgnoreIdentifier()) Instance.senders.Add(sender);
    }

    /// <summary>Called by a receiver before it reacts to a repeated signal. Returns true only the first time.</summary>
    public bool Dirty(ActivatableStateBehaviour receiver) => isPropagating && dirtySet.Add(receiver);

    /// <summary>Returns whether the receiver has already reacted to the repeated signals.</summary>
    public static bool HasReacted(ActivatableStateBehaviour receiver) => Instance.dirtySet.Contains(receiver);

    /// <summary>
    /// Called when a receiver has reacted to a repeated signal. A receiver that passes on only visible changes may have sent nothing. It
    /// must repeat its own signals here, because its receivers would otherwise wait forever.
    /// </summary>
    internal void AskIfSilent(ActivatableStateBehaviour relay)
    {
        if (!heard.ContainsKey(relay)) return;
        foreach (var node in relay.Receivers)
        {
            if (node is not ActivatableStateBehaviour receiver || ReferenceEquals(receiver, relay) || !ValidateNode(receiver)
                || receiver.HasHeard(relay))
                continue;
            Guarded(relay, relay.Propagate);
            return;
        }
    }

    protected override IEnumerator OnStartRoutine()
    {
        if (!Single.Claim(this, "Activatable Managers")) yield break;
        // After two frames, all objects of the level have registered.
        yield return Wait.FrameEnd;
        yield return Wait.FrameEnd;
        SaveManager.Instance.LoadAsync();
    }

    /// <summary>
    /// Repeats all signals after loading a save, starting with the senders that don't receive signals themselves. Each receiver reacts
    /// once, after all of its senders.
    /// </summary>
    public void Propagate()
    {
        senders.RemoveAll(static sender => !Liveness.IsAlive(sender));
        heard = CountSenders();
        var roots = senders.Distinct().Where(sender => sender is not ActivatableStateBehaviour receiver || !heard.ContainsKey(receiver))
            .ToList();

        isPropagating = true;
        foreach (var root in roots) Guarded(root, root.Propagate);
        BreakRings();
        TriggerManager.Instance.EndPass();
        isPropagating = false;

        dirtySet.Clear();
        heard.Clear();
        hasPropagated = true;
        onPropagated.Invoke();
    }

    /// <summary>
    /// Counts the senders of each receiver, so that the receiver waits for all of them. Returns all receivers that have senders, with their
    /// saved states.
    /// </summary>
    private Dictionary<ActivatableStateBehaviour, bool> CountSenders()
    {
        var counted = new Dictionary<ActivatableStateBehaviour, bool>();
        foreach (var sender in senders.Distinct().Where(ValidateNode)) Guarded(sender, () => Count(sender));
        return counted;

        void Count(IActivationNode sender)
        {
            foreach (var receiver in sender.Receivers.OfType<ActivatableStateBehaviour>().Distinct())
            {
                if (ReferenceEquals(receiver, sender) || !ValidateNode(receiver)) continue;
                receiver.minimumSignalCount = counted.TryAdd(receiver, receiver.Enabled) ? 1 : receiver.minimumSignalCount + 1;
            }
        }
    }

    /// <summary>
    /// Resolves loops of wires, in which each receiver waits for the previous one: receivers that haven't reacted yet pass on their saved
    /// state.
    /// </summary>
    private void BreakRings()
    {
        foreach (var sender in senders)
        {
            if (sender is not ActivatableStateBehaviour relay || dirtySet.Contains(relay) || !heard.TryGetValue(relay, out var level))
                continue;
            relay.Enabled = level;
            Guarded(relay, () => relay.HandleEnabledChangedSafe(null, 0f));
        }
    }

    private static bool ValidateNode(IActivationNode? node) => Liveness.IsAlive(node) && node switch
    {
        PingableStateBehaviour pingable => pingable.CanBeInvoked,
        ActivatableStateBehaviour activatable => activatable.CanBeInvoked,
        _ => true,
    };

    // If one sender fails, the others must still repeat their signals. Otherwise all later pings would be dropped and the level would never
    // finish loading.
    private static void Guarded(object node, Action call)
    {
        try
        {
            call();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, node);
        }
    }

    private void Initialize() => Transform.SetParent(ManagerRoot.SceneRoot);
}
