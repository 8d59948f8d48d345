using Engine;

/// <summary>Logs how far an animation moves and rotates its figure.</summary>
public sealed class AnimatorDebugger : Component
{
    public Animator animator = null!;

    protected override void OnPhysicsStep()
    {
        this.Debug("Delta Position {0}", animator.DeltaPosition);
        this.Debug("Delta Rotation {0}", animator.DeltaRotation);
    }
}
