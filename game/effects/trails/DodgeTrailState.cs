using Engine;

/// <summary>Attached to the dodge state of the hero's animator. Starts and ends the ribbon behind him.</summary>
public sealed class DodgeTrailState : AnimatorBehaviour
{
    protected override void OnStateEnter(Animator animator, in PlayingState state, int layer) =>
        animator.Get<DodgeTrailCreator>()?.StartTrail();
    protected override void OnStateExit(Animator animator, in PlayingState state, int layer) =>
        animator.Get<DodgeTrailCreator>()?.Unparent();
}
