using Engine;

/// <summary>Lies on the dart of the hero's animator.</summary>
public sealed class DodgeTrailState : AnimatorBehaviour
{
    protected override void OnStateEnter(Animator animator, in PlayingState state, int layer) =>
        animator.Get<DodgeTrailCreator>()?.StartTrail();
    protected override void OnStateExit(Animator animator, in PlayingState state, int layer) =>
        animator.Get<DodgeTrailCreator>()?.Unparent();
}
