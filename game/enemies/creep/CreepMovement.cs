using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Moves the toad's model by the distance and rotation that its animation contains.</summary>
public sealed class CreepMovement : ErrorLessStateBehaviour
{
    public ControlledAnimator animator = null!;
    public ControlledTransform model = null!;

    public void ResetPosition() => (model.LocalPosition, model.LocalRotation) = (default, Quaternion.Identity);

    protected override void OnStart()
    {
        base.OnStart();
        animator.OnAnimatorMove += HandleAnimatorMove;
        // The position is reset while the model is invisible.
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
