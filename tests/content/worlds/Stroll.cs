using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.Tests;

/// <summary>Takes the hero for an evening walk round the square, from stop to stop.</summary>
internal sealed class Stroll : Component, PlayerAutoMove.IPlayerAutoMoveCallbackHandler
{
    private const float Pace = 0.4f;

    /// <summary>
    /// The index of the stop at which the hero rests and adjusts his hat. <see cref="Rest"/> is the duration of the rest in seconds.
    /// </summary>
    private const int RestsAt = 3;
    private const float Rest = 6f;

    private static readonly Vector3[] Stops =
    [
        new(3.6f, 0f, -2.0f), new(3.6f, 0.8f, 0.8f), new(1.8f, 0.8f, 2.55f), new(-4.2f, 0.8f, 2.5f),
        new(-4.2f, 0.4f, 0.2f), new(-3.6f, 0f, -2.6f), new(0f, 0f, -4.4f),
    ];

    private float waits = 12f;
    private int next;
    private bool isWalking;

    public short Identifier
    {
        get => (short)QuenbyCore.Identifiable.Identifier.Ignore;
        set { }
    }

    public void AutoMoveFinished(bool success)
    {
        isWalking = false;
        if (next == RestsAt)
        {
            waits = Rest;
            PlayerManager.Parameters?.SetInt(PlayerAnimatorParameter.IdleState, 1);
            PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.IdleEnter);
        }

        next = (next + 1) % Stops.Length;
    }

    protected override void OnPhysicsStep()
    {
        waits -= Time.Delta;
        if (isWalking || waits > 0f) return;
        isWalking = true;
        PlayerManager.AutoMove?.TravelToDestination(this, new PlayerAutoMove.PathNode(Stops[next], Quaternion.Identity), Pace,
            callbackHandler: this);
    }
}
