using Engine;

/// <summary>Moves a figure as far as its animation does, so that clips can be tested without any game logic.</summary>
public sealed class ApplyMove : Component
{
    private Animator? animator;
    private CharacterController? controller;

    protected override void OnCreated() => (animator, controller) = (Get<Animator>(), Get<CharacterController>());

    protected override void OnAnimatorMove()
    {
        if (animator.Exists()) controller.OrNull()?.Move(animator.DeltaPosition);
        this.Debug(Time.Delta);
    }
}
