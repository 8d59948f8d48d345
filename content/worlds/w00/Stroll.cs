using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Takes the hero for an evening walk from stop to stop, until the player leads him. Then it never comes back.</summary>
public sealed class Stroll : Component, PlayerAutoMove.IPlayerAutoMoveCallbackHandler
{
    private const float Pace = 0.4f;

    public Vector3[] stops = [];

    /// <summary>The stop where he rests and puts his hat right, and for how long.</summary>
    public int restsAt = 3;

    public float rest = 6f;
    public float waits = 2.6f;

    private int next;
    private bool isWalking;

    public short Identifier
    {
        get => (short)QuenbyCore.Identifiable.Identifier.Ignore;
        set { }
    }

    /// <summary>The player has touched anything by which he would lead him.</summary>
    private static bool IsLed
    {
        get
        {
            var game = InputManager.GameAction;
            return InputManager.PrimaryVelocityActive || game.Attack.WasPressed || game.Dodge.WasPressed || game.Use.WasPressed;
        }
    }

    public void AutoMoveFinished(bool success)
    {
        isWalking = false;
        if (next == restsAt)
        {
            waits = rest;
            PlayerManager.Parameters?.SetInt(PlayerAnimatorParameter.IdleState, 1);
            PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.IdleEnter);
        }

        next = (next + 1) % stops.Length;
    }

    protected override void OnPhysicsStep()
    {
        if (IsLed)
        {
            PlayerManager.RemoveState(PlayerState.AutoWalking);
            PlayerManager.AutoMove?.ClearPath();
            Enabled = false;
            return;
        }

        waits -= Time.Delta;
        if (isWalking || waits > 0f) return;
        isWalking = true;
        PlayerManager.AutoMove?.TravelToDestination(this, new PlayerAutoMove.PathNode(stops[next], Quaternion.Identity), Pace,
            callbackHandler: this);
    }
}
