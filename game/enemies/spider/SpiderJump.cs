using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Moves a spider along an arc when it hops, jumps or is knocked back.</summary>
public sealed class SpiderJump : Component
{
    public SpiderMovement movement = null!;
    public SpiderCollider collider = null!;

    private readonly SafeAction onDone = new();
    private readonly SafeAction<Collision> onCollisionEntered = new();
    private JumpState state;
    private bool onGround;
    private float jumpT;
    private float jumpHeight;
    private float normalizedJumpMoveSpeed;
    private Vector3 jumpOrigin;
    private Vector3 jumpDestination;

    private enum JumpState
    {
        None = 0,
        Jumping = 1,
    }

    public event Action OnDone
    {
        add => onDone.Subscribe(value);
        remove => onDone.Unsubscribe(value);
    }

    /// <summary>Raised when the spider has touched something, even if it isn't jumping.</summary>
    public event Action<Collision> OnCollisionEntered
    {
        add => onCollisionEntered.Subscribe(value);
        remove => onCollisionEntered.Unsubscribe(value);
    }

    public bool IsJumping => state == JumpState.Jumping;

    /// <summary>Seconds until the spider lands.</summary>
    public float TimeLeft => IsJumping ? (1f - jumpT) / normalizedJumpMoveSpeed : 0f;

    /// <summary>Starts a jump, which replaces the current one.</summary>
    /// <param name="stayOnGround">Whether the spider must stay above ground. Where there is no ground below it, it then moves only
    /// vertically.</param>
    public void JumpByDuration(Vector3 destination, float height, bool stayOnGround, float duration)
    {
        (jumpOrigin, jumpDestination, jumpHeight, onGround) = (movement.Position, destination, height, stayOnGround);
        (jumpT, normalizedJumpMoveSpeed) = (0f, 1f / duration);
        state = JumpState.Jumping;
    }

    /// <summary>Ends the jump at the current position, without raising an event.</summary>
    public void Cancel() => state = JumpState.None;

    protected override void OnPhysicsStep()
    {
        if (state != JumpState.Jumping) return;
        var before = Jump.JumpLerp(jumpOrigin, jumpDestination, jumpHeight, jumpT);
        jumpT = MathUtility.MoveTowards(jumpT, 1f, normalizedJumpMoveSpeed, Time.PhysicsStep);
        // Only the movement of this step is added to the current position. Otherwise the spider would jump ahead after it was held up by a
        // wall.
        var step = Jump.JumpLerp(jumpOrigin, jumpDestination, jumpHeight, jumpT) - before;
        var candidate = movement.Position + step;
        if ((onGround && !collider.IsGroundBeneath(candidate)) || !Move(candidate)) Move(movement.Position.AddY(step.y));
        // Without this tolerance, a rounding error could extend the jump by one physics step.
        if (jumpT < 1f - 1e-4f) return;
        state = JumpState.None;
        onDone.Invoke();
    }

    protected override void OnCollisionEnter(Collision collision) => onCollisionEntered.Invoke(collision);

    private bool Move(Vector3 position)
    {
        var mask = collider.Mask & ~(SpiderCollider.AgentMask | SpiderCollider.PlayerMask);
        return jumpHeight <= 0f ? movement.SafeMoveGrounded(position, mask) : movement.SafeMove(position, mask);
    }
}
