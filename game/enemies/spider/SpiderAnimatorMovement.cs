using Engine;
using QuenbyCore.Identifiable;

/// <summary>Adapts the movement of the spider's legs to its walking speed.</summary>
public sealed class SpiderAnimatorMovement : Component
{
    /// <summary>Speed for which the walking animation is made. Above it, the animation is played faster.</summary>
    public const float ANIMATOR_MAX_SPEED = 2.1f;

    public float velocityToAnimationFactor = 1f;
    public ControlledAnimator animator = null!;
    public NavigationAgent agent = null!;

    private AnimatorParameterWrapper<SpiderAnimatorParameter>? parameters;

    // Ignores the animation's own movement.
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
