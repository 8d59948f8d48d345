using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Walks the hero from stop to stop until the player takes over; nothing but his own steps moves him.</summary>
public sealed class Stroll : Component
{
    /// <summary>The mesh lies so far above the floor.</summary>
    private const float Lift = 0.08f;

    private static readonly int Speed = NameHash.Of("LocomotionSpeed"), Idle = NameHash.Of("IdleEnter"), IdleKind = NameHash.Of("IdleState");

    public Vector3[] stops = [];

    /// <summary>The stop where he rests and puts his hat right, and for how long.</summary>
    public int restsAt = 3;

    public float rest = 6f;
    public float waits = 2.6f;

    public AudioSource feet = null!;
    public AudioClip[] onGround = [];
    public AudioClip[] onWood = [];

    private NavigationAgent agent = null!;
    private Animator animator = null!;
    private int next = -1;
    private int steps;
    private bool greets;

    protected override void OnStart()
    {
        agent = Get<NavigationAgent>()!;
        animator = Get<Animator>()!;
    }

    protected override void OnFrame()
    {
        waits -= Time.Delta;
        if (waits > 0f)
        {
            Rest();
            return;
        }

        if (next < 0 || Flat(stops[next] - Transform.Position).Length < 0.35f)
        {
            if (next == restsAt) (waits, greets) = (rest, true);
            next = (next + 1) % stops.Length;
            agent.Destination = stops[next];
        }

        var way = Flat(agent.SteeringTarget - Transform.Position);
        if (way.Length > 0.05f) Turn(way);
        animator.SetFloat(Speed, 0.4f, 0.12f, Time.Delta);
    }

    protected override void OnAnimatorMove()
    {
        Vector3 from = Transform.Position + Vector3.Up * Lift, to = from + animator.DeltaPosition;
        // Where a border is in the way he slides along it.
        if (Navigation.Trace(from, to, out var floor) && !Navigation.FindNearest(to, 1f, out floor)) return;
        agent.NextPosition = floor.Position;
        Transform.Position = floor.Position - Vector3.Up * Lift;
    }

    /// <summary>Turns to the stalls first, and then puts his hat right.</summary>
    private void Rest()
    {
        var isTurning = Turn(Vector3.Back);
        animator.SetFloat(Speed, isTurning ? 0.2f : 0f, 0.1f, Time.Delta);
        if (isTurning || !greets) return;
        greets = false;
        animator.SetInteger(IdleKind, 1);
        animator.SetBool(Idle, true);
    }

    /// <summary>True as long as he doesn't look that way.</summary>
    private bool Turn(Vector3 way)
    {
        var goal = Quaternion.LookRotation(way.Normalized);
        Transform.Rotation = Quaternion.RotateTowards(Transform.Rotation, goal, 200f * Time.Delta);
        return Quaternion.Angle(Transform.Rotation, goal) > 1f;
    }

    /// <summary>Called by his clips whenever a foot comes down.</summary>
    private void StepHandler(int foot)
    {
        // Steps and bridges cross the water.
        var takes = Transform.Position.z is > -1f and < 1.4f ? onWood : onGround;
        feet.Clip = takes[steps++ % takes.Length];
        feet.Play();
    }

    private static Vector3 Flat(Vector3 way) => way with { y = 0f };
}
