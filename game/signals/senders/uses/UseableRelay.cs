/*
 * Turns changes of BeingUsed into signals for two groups of targets; a derived class that
 * overrides HandleBeingUsedChanged must call this version to keep the signals.
 */
using System.Collections.Generic;
using System.Linq;

/// <summary>Sends signals when the hero uses the object, for example a lever or a handle.</summary>
public class UseableRelay : Useable, IActivationNode
{
    public BehaviourTriggerCollection activations = new("On Use");
    public BehaviourTriggerCollection deactivations = new("On Stop Use");

    public virtual IEnumerable<IActivationNode> Receivers => activations.Receivers.Concat(deactivations.Receivers);

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    public override void HandleBeingUsedChanged()
    {
        activations.Invoke(this, BeingUsed, 0f);
        deactivations.Invoke(this, !BeingUsed, 0f);
    }

    public virtual void Propagate()
    {
        activations.Propagate(this, BeingUsed, 0f);
        // Because of the negation, an object that isn't in use reports true to the deactivations,
        // even if it has never been used.
        deactivations.Propagate(this, !BeingUsed, 0f);
    }
}
