using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Moves a model as its animation has it.</summary>
public sealed class CreepMovement : ErrorLessStateBehaviour
{
    public ControlledAnimator animator = null!;
    public ControlledTransform model = null!;

    /// <summary>Back to where it stood before it moved.</summary>
    public void ResetPosition() => (model.LocalPosition, model.LocalRotation) = (default, Quaternion.Identity);

    protected override void OnStart()
    {
        base.OnStart();
        animator.OnAnimatorMove += HandleAnimatorMove;
        // Nobody sees it there.
        animator.AddStateEnterListener("Hidden", ResetPosition);
    }

    private void HandleAnimatorMove(SceneObject source)
    {
        model.Rotation = animator.DeltaRotation * model.Rotation;
        model.Position += animator.DeltaPosition;
    }

    public override void SetState(IReader reader) => model.SetState(reader);
    public override void GetState(IWriter writer) => model.GetState(writer);
}
