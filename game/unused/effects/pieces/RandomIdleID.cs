/*
 * Sets IdleID to a random number each time the animator's state machine is entered.
 */
using Engine;

public sealed class RandomIdleID : AnimatorBehaviour
{
    public int numOfIdleStates = 1;

    protected override void OnMachineEnter(Animator animator) =>
        animator.SetInteger(NameHash.Of("IdleID"), SharedRandom.Range(0, numOfIdleStates));
}
