using Engine;
using QuenbyCore.Identifiable;

/// <summary>Lets the legs go as fast as the spider's agent walks.</summary>
public sealed class SpiderAnimatorMovement : Component
{
    /// <summary>The walk is made for this speed; beyond it the legs go quicker.</summary>
    public const float ANIMATOR_MAX_SPEED = 2.1f;

    public float velocityToAnimationFactor = 1f;
    public ControlledAnimator animator = null!;
    public NavigationAgent agent = null!;

    private AnimatorParameterWrapper<SpiderAnimatorParameter>? parameters;

    // The clip's own movement counts for nothing.
    protected override void OnAnimatorMove()
    {
        parameters ??= new AnimatorParameterWrapper<SpiderAnimatorParameter>(animator);
        var velocity = Quaternion.Inverse(Transform.Rotation) * agent.Velocity;
        var way = new Vector2(velocity.x, velocity.z) * velocityToAnimationFactor;
        var speed = way.Length;
        var factor = speed > ANIMATOR_MAX_SPEED ? speed / ANIMATOR_MAX_SPEED : 1f;
        parameters.SetFloat(SpiderAnimatorParameter.MoveFactor, factor);
        parameters.SetFloat(SpiderAnimatorParameter.MoveRight, way.x / factor);
        parameters.SetFloat(SpiderAnimatorParameter.MoveForward, way.y / factor);
    }
}
