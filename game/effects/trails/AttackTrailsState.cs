using Engine;

/// <summary>Attached to the attack states of the hero's animator. Shows the attack's arc.</summary>
public sealed class AttackTrailsState : AnimatorBehaviour
{
    public int thisTrail;

    protected override void OnStateEnter(Animator animator, in PlayingState state, int layer) =>
        animator.Get<AttackTrails>()?.SetTrails(thisTrail);
}
