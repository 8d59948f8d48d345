using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// Receives activations: levels that its senders switch on and off. It combines them into one logical state, which changes
/// at once, and shows that state when the signal's delay has run out.
/// </summary>
public abstract partial class ActivatableStateBehaviour : ErrorLessStateBehaviour, IActivationNode
{
    public static readonly IActivationNode[] EMPTY = [];

    public Logic logic;

    /// <summary>The state at the start, and as long as too few senders have spoken.</summary>
    public bool enabledByDefault;

    /// <summary>How many senders must have spoken before the receiver listens to them.</summary>
    internal int minimumSignalCount = 1;

    /// <summary>When the last of the changes that wait for the receiver is due.</summary>
    internal float latestChange = float.NegativeInfinity;

    protected bool isEnabled;
    protected bool isAppearingEnabled;

    /// <summary>The senders whose last word was on.</summary>
    public HashSet<ErrorLessStateBehaviour?> Enablers { get; } = [];

    /// <summary>The senders whose last word was off.</summary>
    public HashSet<ErrorLessStateBehaviour?> Disablers { get; } = [];

    public bool HasHeard(ErrorLessStateBehaviour sender) => Enablers.Contains(sender) || Disablers.Contains(sender);

    public int SignalCount => Enablers.Count + Disablers.Count;

    /// <summary>The logical state; the component's own switch is the engine's.</summary>
    public new bool Enabled
    {
        get => isEnabled;
        set => isEnabled = value;
    }

    /// <summary>The state that the player sees.</summary>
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

    /// <summary>Takes one sender's new level; what the player sees follows after the delay.</summary>
    public virtual void SetActivated(ErrorLessStateBehaviour? sender, bool activated, float animationDelay)
    {
        if (!CanBeInvoked)
        {
            this.Warning("{0} is disabled. Skipping activation from {1}", Name, sender?.Name ?? "NULL");
            return;
        }

        var wasEnabled = isEnabled;
        UpdateEnabler(sender, activated);
        // Who has begun a ring hears of it last, and keeps to what it has told the others.
        if (ActivatableManager.HasReacted(this)) return;
        UpdateEnabled();
        if ((isEnabled != wasEnabled || ActivatableManager.IsPropagating) && SignalCount >= minimumSignalCount)
            HandleEnabledChangedSafe(sender, animationDelay);
    }

    /// <summary>Reacts at once to a new logical state. Whoever passes the signal on passes the delay on, too.</summary>
    public abstract void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay);

    /// <summary>Shows the new state.</summary>
    public abstract void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled);

    /// <summary>Reacts, but only once during the pass after a load, and has the change shown when it is due.</summary>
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

    /// <summary>Works the logical state out anew from what the senders have said.</summary>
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

    /// <summary>Who said what is not saved: the pass after a load has every sender say it again.</summary>
    public override void SetState(IReader reader) => SetState(reader.ReadBoolean());

    public void SetState(bool state)
    {
        Enablers.Clear();
        Disablers.Clear();
        isEnabled = isAppearingEnabled = state;
    }

    public override void GetState(IWriter writer) => writer.Write(isEnabled);
}
