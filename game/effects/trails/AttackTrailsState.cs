using Engine;

/// <summary>Lies on the blows of the hero's animator, and tells which arc belongs to each.</summary>
public sealed class AttackTrailsState : AnimatorBehaviour
{
    public int thisTrail;

    protected override void OnStateEnter(Animator animator, in PlayingState state, int layer) =>
        animator.Get<AttackTrails>()?.SetTrails(thisTrail);
}
