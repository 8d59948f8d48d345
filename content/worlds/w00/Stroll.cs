using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Takes the hero for an evening walk from stop to stop, until the player leads him. Then it never comes back.</summary>
public sealed class Stroll : Component
{
    private const float Pace = 0.4f;

    public Vector3[] stops = [];

    /// <summary>The stop where he rests and puts his hat right, and for how long.</summary>
    public int restsAt = 3;

    public float rest = 6f;
    public float waits = 2.6f;

    private NavigationAgent agent = null!;
    private int next = -1;
    private bool greets;

    /// <summary>The player has touched anything by which he would lead him.</summary>
    private static bool IsLed
    {
        get
        {
            var game = InputManager.GameAction;
            return InputManager.PrimaryVelocityActive || game.Attack.WasPressed || game.Dodge.WasPressed || game.Use.WasPressed;
        }
    }

    protected override void OnStart()
    {
        agent = Get<NavigationAgent>()!;
        // Led like this, the stick does not turn him.
        PlayerManager.AddState(PlayerState.AutoWalking);
        PlayerManager.Movement?.ForceSpeed(0f);
    }

    protected override void OnPhysicsStep()
    {
        if (IsLed || !PlayerManager.InState(PlayerState.AutoWalking))
        {
            PlayerManager.RemoveState(PlayerState.AutoWalking);
            Enabled = false;
            return;
        }

        // While he rests it would go on alone.
        agent.NextPosition = Transform.Position;
        waits -= Time.Delta;
        PlayerManager.Movement?.UpdateByVelocity(waits > 0f ? Rest() : Walk());
    }

    private Vector3 Walk()
    {
        if (next < 0 || Flat(stops[next] - Transform.Position).Length < 0.35f)
        {
            if (next == restsAt) (waits, greets) = (rest, true);
            next = (next + 1) % stops.Length;
            agent.Destination = stops[next];
        }

        return Flat(agent.SteeringTarget - Transform.Position).Normalized * Pace;
    }

    /// <summary>Turns to the stalls first, and then puts his hat right.</summary>
    private Vector3 Rest()
    {
        if (Vector3.Dot(Transform.Forward, Vector3.Back) < 0.99f) return Vector3.Back * 0.05f;
        if (greets)
        {
            PlayerManager.Parameters?.SetInt(PlayerAnimatorParameter.IdleState, 1);
            PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.IdleEnter);
        }

        greets = false;
        return Vector3.Zero;
    }

    private static Vector3 Flat(Vector3 way) => way with { y = 0f };
}
