using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>
/// Pushes its target away from the hero, but not beyond the end of the ground. If the target is already there, it bounces back, because it
/// could never get out of a corner otherwise.
/// </summary>
public sealed class TargetKnockbackPingable : StatelessPingable
{
    /// <summary>Maximum height difference between this object and the ground at the destination, in metres.</summary>
    private const float GroundTolerance = 0.1f;

    /// <summary>The target bounces back if it could move less than this distance away from the hero, in metres.</summary>
    private const float ShortestWay = 0.5f;

    private const int Tries = 20;

    public ControlledTransform target = null!;
    public float knockbackSpeed = 8f;
    public float knockbackDistance = 4f;
    public ExtendedCurve knockbackInterpolation = new();

    /// <summary>The jumps that the target can make. During a jump it can't be pushed, because it would stay in the air.</summary>
    private readonly List<TransformJumpPingable> jumps = [];

    private float t;
    private Vector3 origin;
    private Vector3 destination;
    private bool performKnockback;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    /// <summary>Speed of the knockback, as a fraction of the whole distance per second.</summary>
    public float TSpeed => knockbackSpeed / knockbackDistance;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.None) Knockback();
        else LogWrongTypeError(parameter);
    }

    public void Knockback()
    {
        if (jumps.Exists(static jump => jump.IsJumping)) return;
        t = 0f;
        origin = target.Position;
        var away = origin - PlayerManager.Position;
        away.y = 0f;
        var way = away.Normalized * knockbackDistance;
        destination = FindGround(origin + way);
        if ((destination - origin).Length < ShortestWay) destination = FindGround(origin - way);
        performKnockback = true;
    }

    protected override void OnStart()
    {
        base.OnStart();
        SceneObject.FindAll(jumps);
        jumps.RemoveAll(jump => !ReferenceEquals(jump.controlledTransform, target));
        SaveManager.OnPreLoad += Stop;
    }

    protected override void OnDestroyed() => SaveManager.OnPreLoad -= Stop;

    // Otherwise, the target would be pushed away from its saved position after a return to a checkpoint.
    private void Stop() => performKnockback = false;

    protected override void OnPhysicsStep()
    {
        if (!performKnockback) return;
        if (!target.Exists())
        {
            performKnockback = false;
            return;
        }

        // The final position is set in two steps instead of one, so that a physics body really arrives there.
        performKnockback = t < 1f;
        t = MathF.Min(t + TSpeed * Time.Delta, 1f);
        target.Position = knockbackInterpolation.Get(origin, destination, t);
    }

    /// <summary>
    /// Returns the position if it is on the ground, or else the nearest position on the navmesh. If that isn't on the ground either,
    /// searches back towards the start of the knockback and returns the first position that is.
    /// </summary>
    private Vector3 FindGround(Vector3 place)
    {
        if (IsGrounded(place)) return place;
        var closest = NavMeshUtility.GetClosestPosition(Navigation.AllAreas, place);
        if (IsGrounded(closest)) return closest;
        for (var i = 1; i < Tries; i++)
        {
            var nearer = Vector3.Lerp(place, origin, (float)i / Tries);
            if (IsGrounded(nearer)) return nearer;
        }

        return origin;
    }

    private bool IsGrounded(Vector3 place) =>
        NavMeshManager.GetGroundedPosition(place + Vector3.Up, out var ground)
            && MathF.Abs(ground.y - Transform.Position.y) < GroundTolerance;
}
