/*
 * Turns one event of an animation clip into a signal: on start it subscribes to an
 * AnimationEventHandler on targetTransform or its children, and HandleAnimationEvent then invokes
 * the activations for clip events with the wanted text.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Sends a signal at a certain event of an animation clip.</summary>
public sealed class AnimationEventRelay : ErrorLessStateBehaviour, IActivationNode
{
    /// <summary>The text of the event in the animation clip.</summary>
    public string targetAnimationEventString = "";

    public BehaviourTriggerCollection activations = new();

    public Transform targetTransform = null!;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveState;
    public IEnumerable<IActivationNode> Receivers => activations.Receivers;

    protected override void OnStart()
    {
        base.OnStart();
        AnimationEventHandler.Subscribe(targetTransform, HandleAnimationEvent, this);
        ActivatableManager.RegisterSender(this);
    }

    public void HandleAnimationEvent(ClipEvent clipEvent)
    {
        // The whole text must match, including upper and lower case: "Step" doesn't match "step".
        if (clipEvent.text == targetAnimationEventString) activations.Invoke(this, true, 0f);
    }

    /// <summary>
    /// Passes false because no past event is remembered, neither in a field nor in the save.
    /// </summary>
    public void Propagate() => activations.Propagate(this, false, 0f);

    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
