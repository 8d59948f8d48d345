using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Plays a state of an animator, and sends a signal when the state ends.</summary>
public sealed class AnimatorStatePingable : PingableStateBehaviour
{
    public ControlledAnimator? controlledAnimator;
    public int layer;

    public string state = "";

    /// <summary>Duration of the cross-fade, as a fraction of the length of the previous state.</summary>
    public float crossFadeDuration = 0.1f;

    public BehaviourTriggerCollection onAnimationDone = new("On Animation Done");

    private int stateHash;
    private bool wasTriggered;
    private bool isWaitingForExit;

    /// <summary>Remaining frames after loading a save until the animator has been restored and its state can be checked.</summary>
    private int framesToSettle;

    public override IEnumerable<IActivationNode> Receivers => onAnimationDone.Receivers;

    public void SetPlaying(bool play)
    {
        if (!controlledAnimator.Exists()) return;
        if (play) controlledAnimator.CrossFade(stateHash, crossFadeDuration, layer, 0f);
        else if (isWaitingForExit) controlledAnimator.Stop(layer);
        isWaitingForExit = play;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        stateHash = NameHash.Of(state);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        if (!controlledAnimator.Exists())
        {
            this.Warning("Animator of {0} should be set.", Name);
            controlledAnimator = this.GetComponentInAncestor<ControlledAnimator>()
                ?? Transform.Parent?.Parent?.GetInChildren<ControlledAnimator>(includeInactive: true);
            if (controlledAnimator is null) return;
        }

        if (!controlledAnimator.HasState(layer, stateHash)) this.Error("Animator of {0} is missing state: {1}", Name, state);
        controlledAnimator.OnAnimatorStateChanged += OnAnimatorStateChanged;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (Accepts(parameter.parameterType)) SetPlaying(parameter.parameterType == PingParameterType.None || parameter.boolParameter);
        else LogWrongTypeError(parameter);
    }

    // After loading a save, sends the signal if the animator no longer plays the state. This happens if the game was saved in the frame in
    // which the state ended.
    protected override void OnFrame()
    {
        if (framesToSettle > 0 && --framesToSettle == 0 && isWaitingForExit && !IsShown()) Finish();
    }

    private bool IsShown() => controlledAnimator.OrNull()?.animator is not { } shown || !shown.Exists()
        || shown.GetCurrentState(layer).NameHash == stateHash
        || (shown.IsInTransition(layer) && shown.GetNextState(layer).NameHash == stateHash);

    private void OnAnimatorStateChanged(int changedLayer, int origin, int destination)
    {
        if (isWaitingForExit && changedLayer == layer && origin == stateHash) Finish();
    }

    private void Finish()
    {
        isWaitingForExit = false;
        wasTriggered = true;
        onAnimationDone.Invoke(this, true, 0f);
    }

    public override void Propagate() => onAnimationDone.Propagate(this, wasTriggered, 0f);

    public override void SetState(IReader reader)
    {
        (wasTriggered, isWaitingForExit) = reader.ReadFlags();
        framesToSettle = 2;
    }

    public override void GetState(IWriter writer) => writer.WriteFlags(wasTriggered, isWaitingForExit);
}
