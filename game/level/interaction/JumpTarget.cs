/*
 * Remembers whether a jump has reached this point and sends a trigger when one does.
 * JumpPointConnection.CreateJump calls ResetJump first and then hands OnPointReachedCallback to
 * the new jump.
 */
using System.Collections.Generic;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>A landing point that sends a signal when the hero lands on it.</summary>
public sealed class JumpTarget : ErrorLessStateBehaviour, IActivationNode, IJumpTarget
{
    public BehaviourTriggerCollection onPointReached = new("On Point Reached");

    private bool wasPointReached;

    public IEnumerable<IActivationNode> Receivers => onPointReached.Receivers;

    /// <summary>
    /// Clears the flag without sending anything, so a save made in mid-jump records the point as
    /// not reached.
    /// </summary>
    public void ResetJump() => wasPointReached = false;

    public void OnPointReachedCallback()
    {
        wasPointReached = true;
        onPointReached.Invoke(this, true, 0f);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    public void Propagate() => onPointReached.Propagate(this, wasPointReached, 0f);
    public override void SetState(IReader reader) => wasPointReached = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(wasPointReached);
}
