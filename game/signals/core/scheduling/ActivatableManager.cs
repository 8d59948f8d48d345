using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// Knows the senders of a scene. After a load it has each of them say its level once more, so that every receiver is as it
/// was; and it starts the load of a level that has just begun.
/// </summary>
public sealed class ActivatableManager : Component
{
    private static readonly Singleton<ActivatableManager> Single = new(perScene: true, static manager => manager.Initialize());

    private readonly GuardedAction onPropagated = new();
    private readonly HashSet<ActivatableStateBehaviour> dirtySet = [];
    private readonly List<IActivationNode> senders = [];

    /// <summary>In the pass that runs: who hears somebody, with the level that it was saved with.</summary>
    private Dictionary<ActivatableStateBehaviour, bool> heard = [];

    private bool isPropagating;
    private bool hasPropagated;

    public static ActivatableManager Instance => Single.Ensure()!;
    public static bool IsManagerLoaded => Single.Current is not null;

    /// <summary>True while the pass after a load runs.</summary>
    public static bool IsPropagating => Instance.isPropagating;

    public static bool HasPropagated => Instance.hasPropagated;

    public static event Action OnPropagated
    {
        add => Instance.onPropagated.Subscribe(value);
        remove => Instance.onPropagated.Unsubscribe(value);
    }

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>A receiver makes its scene a level, which has to be loaded. The pass finds it through its senders.</summary>
    public static void RegisterReceiver(ActivatableStateBehaviour receiver)
    {
        if (receiver.HasValidID()) EnsureExistence();
        else receiver.Error("{0} attempted to register reciever with invalid id {1}", receiver.Name, receiver.Identifier);
    }

    /// <summary>What saves pass over takes no part in the pass either.</summary>
    public static void RegisterSender(IActivationNode sender)
    {
        if (sender is not ErrorLessStateBehaviour behaviour || !behaviour.Exists()) Instance.senders.Add(sender);
        else if (!behaviour.HasValidID())
            behaviour.Error("{0} attempted to register sender with invalid id {1}", behaviour.Name, behaviour.Identifier);
        else if (!behaviour.IgnoreIdentifier()) Instance.senders.Add(sender);
    }

    /// <summary>Asked by a receiver that is about to react in the pass: true the first time.</summary>
    public bool Dirty(ActivatableStateBehaviour receiver) => isPropagating && dirtySet.Add(receiver);

    /// <summary>True when the receiver has had its turn in the pass that runs.</summary>
    public static bool HasReacted(ActivatableStateBehaviour receiver) => Instance.dirtySet.Contains(receiver);

    /// <summary>
    /// A receiver has reacted in the pass. As a rule it has passed its level on with that; one that speaks only when the player
    /// sees a change has to be asked, or whoever waits for it would wait for ever.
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
        // By then everything in the level has started and registered.
        yield return Wait.FrameEnd;
        yield return Wait.FrameEnd;
        SaveManager.Instance.LoadAsync();
    }

    /// <summary>
    /// The pass: who hears nobody speaks first, and each receiver reacts once, after all of its senders have spoken.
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

    /// <summary>Tells each receiver how many senders it has to wait for; answers them with the levels that they were saved with.</summary>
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

    /// <summary>In a ring everyone waits for the one before: whoever has not reacted yet says what it said when it was saved.</summary>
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

    // One that fails must not end the pass: every later ping of the level would be dropped, and its loading never end.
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
