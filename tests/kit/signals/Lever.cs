/*
 * Sends an on/off state to the receivers in targets, after registering as a sender at the start.
 * Set stores the state and sends it, but SetState only restores it, so a loaded state reaches the
 * receivers through a later Propagate or Set.
 */
using System.Collections.Generic;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Tests.Kit;

/// <summary>A sender that the test switches on and off, like a lever that a player pulls.</summary>
public sealed class Lever : ErrorLessStateBehaviour, IActivationNode
{
    public BehaviourTriggerCollection targets = new("Targets");

    public bool IsOn { get; private set; }
    public IEnumerable<IActivationNode> Receivers => targets.Receivers;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    public void Pull() => Set(!IsOn);

    public void Set(bool on)
    {
        // Stored before the call, so a receiver that reads IsOn in response gets the new state.
        IsOn = on;
        targets.Invoke(this, on, 0f);
    }

    public void Propagate() => targets.Propagate(this, IsOn, 0f);
    public override void SetState(IReader reader) => IsOn = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(IsOn);
}
