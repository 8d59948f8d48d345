using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// Receives activations, which its senders switch on and off, and combines them into one logical state. This changes immediately; the
/// visible state follows after the signal's delay.
/// </summary>
public abstract partial class ActivatableStateBehaviour : ErrorLessStateBehaviour, IActivationNode
{
    public static readonly IActivationNode[] EMPTY = [];

    public Logic logic;

    /// <summary>Whether the receiver is switched on as long as not enough senders have sent a signal.</summary>
    public bool enabledByDefault;

    /// <summary>Number of senders that must have sent a signal before the receiver reacts.</summary>
    internal int minimumSignalCount = 1;

    /// <summary>The game time at which the latest pending change of the visible state is due.</summary>
    internal float latestChange = float.NegativeInfinity;

    protected bool isEnabled;
    protected bool isAppearingEnabled;

    /// <summary>The senders whose latest signal was "on".</summary>
    public HashSet<ErrorLessStateBehaviour?> Enablers { get; } = [];

    /// <summary>The senders whose latest signal was "off".</summary>
    public HashSet<ErrorLessStateBehaviour?> Disablers { get; } = [];

    public bool HasHeard(ErrorLessStateBehaviour sender) => Enablers.Contains(sender) || Disablers.Contains(sender);

    public int SignalCount => Enablers.Count + Disablers.Count;

    /// <summary>Whether the receiver is logically switched on. Hides the base class's property that enables the component itself.</summary>
    public new bool Enabled
    {
        get => isEnabled;
        set => isEnabled = value;
    }

    /// <summary>Whether the receiver looks switched on. Follows the logical state after a delay.</summary>
    public bool AppearEnabled => isAppearingEnabled;

    public virtual bool CanBeInvoked => WasEnabledAtStart;
    public virtual Vector3 Position => Transform.Position;
    public virtual IEnumerable<IActivationNode> Receivers => EMPTY;

    protected override void OnStart()
    {
        base.OnStart();
        if (!this.IgnoreIdentifier()) ActivatableManager.RegisterReceiver(this);
        isEnabled = isAppearingEnabled = enabledByDefault;
    }

    /// <summary>Receives a new signal of a sender. The visible state changes after the delay.</summary>
    public virtual void SetActivated(ErrorLessStateBehaviour? sender, bool activated, float animationDelay)
    {
        if (!CanBeInvoked)
        {
            this.Warning("{0} is disabled. Skipping activation from {1}", Name, sender?.Name ?? "NULL");
            return;
        }

        var wasEnabled = isEnabled;
        UpdateEnabler(sender, activated);
        // If the wires form a loop, the signal returns to a receiver that has already reacted. The receiver ignores the returning signal
        // and keeps its state.
        if (ActivatableManager.HasReacted(this)) return;
        UpdateEnabled();
        if ((isEnabled != wasEnabled || ActivatableManager.IsPropagating) && SignalCount >= minimumSignalCount)
            HandleEnabledChangedSafe(sender, animationDelay);
    }

    /// <summary>Called immediately when the logical state changes. Receivers that pass the signal on must also pass on its delay.</summary>
    public abstract void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay);

    public abstract void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled);

    /// <summary>
    /// Reacts to a change of the logical state, and schedules the matching change of the visible state. While signals are repeated after
    /// loading a save, each receiver reacts only once.
    /// </summary>
    public void HandleEnabledChangedSafe(ErrorLessStateBehaviour? sender, float animationDelay)
    {
        if (!CanBeInvoked || (ActivatableManager.IsPropagating && !ActivatableManager.Instance.Dirty(this))) return;
        HandleEnabledChanged(sender, animationDelay);
        TriggerManager.Enqueue(new TimedActivation(sender, this, isEnabled, new Priority(Time.Now + animationDelay)));
        if (ActivatableManager.IsPropagating) ActivatableManager.Instance.AskIfSilent(this);
    }

    public virtual void Propagate()
    {
        UpdateEnabled();
        HandleEnabledChangedSafe(null, 0f);
    }

    public virtual void UpdateEnabler(ErrorLessStateBehaviour? sender, bool activated)
    {
        (activated ? Disablers : Enablers).Remove(sender);
        (activated ? Enablers : Disablers).Add(sender);
    }

    /// <summary>Recalculates the logical state from all senders' latest signals.</summary>
    public virtual void UpdateEnabled()
    {
        int on = Enablers.Count, off = Disablers.Count;
        isEnabled = on + off < minimumSignalCount || on + off == 0 ? enabledByDefault : logic switch
        {
            Logic.AND => on > 0 && off == 0,
            Logic.NOR => on == 0,
            Logic.NAND => on == 0 || off > 0,
            Logic.XOR => on % 2 == 1,
            _ => on > 0,
        };
    }

    public bool ApplyLogic(bool a, bool b, Logic logic)
    {
        switch (logic)
        {
            case Logic.OR:
                return a || b;
            case Logic.AND:
                return a && b;
            case Logic.XOR:
                return a != b;
            default:
                this.Error("Unknown logic '{0}'", logic);
                return false;
        }
    }

    /// <summary>Restores the receiver's state. The senders' signals aren't saved, because they are repeated after loading a save.</summary>
    public override void SetState(IReader reader) => SetState(reader.ReadBoolean());

    public void SetState(bool state)
    {
        Enablers.Clear();
        Disablers.Clear();
        isEnabled = isAppearingEnabled = state;
    }

    public override void GetState(IWriter writer) => writer.Write(isEnabled);
}
