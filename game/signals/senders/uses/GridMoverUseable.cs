using System;
using Engine;
using QuenbyCore.State;

/// <summary>The handle of a block that moves from cell to cell. The hero pulls or pushes the block and moves with it.</summary>
public sealed class GridMoverUseable : UseableRelay
{
    /// <summary>Minimum strength of the player's input for moving the block.</summary>
    private const float MOVE_THRESHOLD = 0.5f;

    /// <summary>Seconds for which the player must pull or push before the block moves.</summary>
    public float minimumMoveDuration = 0.3f;

    private GridMoverPingable? gridMover;
    private float moveObjectTime;

    /// <summary>1 if the hero pushes the block away, -1 if he pulls it.</summary>
    private int pullDirection;

    /// <summary>
    /// Direction from the hero to the block when he gripped the handle. Not normalized: the further away he stands, the weaker the input
    /// that is enough to move the block.
    /// </summary>
    private Vector2 currentDirection;

    private Vector3 playerOffset;
    private GridMoveState state;

    public enum GridMoveState
    {
        Idle = 0,
        Holding = 1,
        Pulling = 2,
        Moving = 3,
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        gridMover = Get<GridMoverPingable>();
        if (gridMover is null) this.Error("GridMoverUseable needs a GridMoverPingable on the same object.");
    }

    public override void HandleBeingUsedChanged()
    {
        base.HandleBeingUsedChanged();
        if (!gridMover.Exists()) return;
        if (BeingUsed) currentDirection = Flat(gridMover.Transform.Position - PlayerManager.Position);
        else if (state == GridMoveState.Idle) GoOnWith(gridMover);
        Hold(BeingUsed);
    }

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        state = GridMoveState.Idle;
    }

    protected override void OnFrame()
    {
        if (!gridMover.Exists()) return;
        switch (state)
        {
            case GridMoveState.Holding:
                Wait(gridMover);
                break;
            case GridMoveState.Pulling:
                Pull(gridMover);
                break;
            case GridMoveState.Moving when gridMover.IsRunning:
                PlayerManager.Position = gridMover.Transform.Position + playerOffset;
                break;
            case GridMoveState.Moving:
                state = GridMoveState.Holding;
                break;
        }
    }

    private void Wait(GridMoverPingable block)
    {
        if (PlayerManager.Parameters?.GetBool(PlayerAnimatorParameter.Interact) != true)
        {
            Hold(false);
            return;
        }

        var strength = PullStrength();
        if (MathF.Abs(strength) < MOVE_THRESHOLD || block.IsRunning) return;
        moveObjectTime = Time.Now + minimumMoveDuration;
        pullDirection = DirectionOf(strength);
        state = GridMoveState.Pulling;
    }

    private void Pull(GridMoverPingable block)
    {
        var strength = PullStrength();
        if (MathF.Abs(strength) < MOVE_THRESHOLD || DirectionOf(strength) != pullDirection)
        {
            state = GridMoveState.Holding;
            return;
        }

        if (Time.Now < moveObjectTime) return;
        block.PlayerMove(currentDirection * pullDirection, BreakInteraction);
        playerOffset = PlayerManager.Position - block.Transform.Position;
        state = GridMoveState.Moving;
    }

    /// <summary>After loading a save, continues to move a block that the hero was pulling towards himself.</summary>
    private void GoOnWith(GridMoverPingable block)
    {
        playerOffset = PlayerManager.Position - block.Transform.Position;
        var isBeforeIt = Vector3.Dot(block.Destination - block.Transform.Position, playerOffset) > 0f;
        if (!block.IsRunning || !isBeforeIt || playerOffset.Length > 2f * block.gridSize) return;
        (state, pullDirection) = (GridMoveState.Moving, -1);
    }

    private void Hold(bool holds)
    {
        // If the block is moving towards the hero, he moves with it to the next cell even if he lets go, because the block would otherwise
        // end up inside him.
        if (state != GridMoveState.Moving || pullDirection > 0 || gridMover?.IsRunning != true)
            state = holds ? GridMoveState.Holding : GridMoveState.Idle;
        PlayerManager.Parameters?.SetBool(PlayerAnimatorParameter.Push, holds);
    }

    private float PullStrength()
    {
        if (!InputManager.PrimaryVelocityActive) return 0f;
        return Vector2.Dot(Flat(CameraManager.FlatRotation * InputManager.PrimaryVelocity), currentDirection);
    }

    private static int DirectionOf(float strength) => strength >= 0f ? 1 : -1;
    private static Vector2 Flat(Vector3 direction) => new(direction.x, direction.z);
}
