using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>An upright capsule that is moved by code, stops at solid colliders and slides along them.</summary>
public sealed class CharacterController : Collider
{
    /// <summary>Distance that the moving capsule keeps from surfaces. Any closer, they would block its next move.</summary>
    private const float Gap = 0.01f;

    /// <summary>
    /// Minimum vertical component of a floor's normal. Steeper surfaces count as walls, along which the character slides without changing
    /// its height.
    /// </summary>
    private const float LowestFloorNormal = 0.64f;

    private const int MostSurfaces = 3;

    [Serialized] private Vector3 center;
    [Serialized] private float radius = 0.5f;
    [Serialized] private float height = 2f;
    [Serialized] private float skinWidth = 0.08f;

    private readonly List<ControllerHit> hits = [];
    private Vector3 covered;
    private float coveredIn;
    private long movedInStep = -1;
    private int movedInFrame;
    private bool movedByStep;

    public Vector3 Center
    {
        get => center;
        set => Set(ref center, value);
    }

    public float Radius
    {
        get => radius;
        set => Set(ref radius, value);
    }

    /// <summary>The total height, including both round ends.</summary>
    public float Height
    {
        get => height;
        set => Set(ref height, value);
    }

    /// <summary>The height above the floor at which the controller's owner wants to keep the capsule. Only stored here.</summary>
    public float SkinWidth
    {
        get => skinWidth;
        set => skinWidth = value;
    }

    /// <summary>
    /// Actual velocity in the latest physics step or frame with a movement. Zero after a complete physics step and a complete frame without
    /// one.
    /// </summary>
    public Vector3 Velocity
    {
        get
        {
            var stepsSince = FrameClock.Step - movedInStep - (Time.InPhysicsStep ? 1 : 0);
            var isResting = stepsSince > 0 && Time.FrameCount > movedInFrame + 1;
            return isResting || coveredIn <= 0f ? default : covered / coveredIn;
        }
    }

    /// <summary>Moves the character as far as solid colliders allow: first up, then sideways, then down. Doesn't apply gravity.</summary>
    public void Move(Vector3 displacement)
    {
        if (!IsActiveAndEnabled) return;
        if (!displacement.IsFinite)
        {
            EngineLog.Error("The movement contains NaN or infinity and is ignored.", this);
            return;
        }

        Refresh();
        if (IsHollow) return;
        solid.GetRound(out var half, out var worldRadius);
        var body = Solid.Capsule(half, worldRadius + Gap);
        var moved = new Vector3(0f, Travel(body, at, Vector3.Up, displacement.y, out _));
        moved += Slide(body, at + moved, new Vector3(displacement.x, 0f, displacement.z));
        moved.y -= Travel(body, at + moved, Vector3.Down, -displacement.y, out _);
        if (moved.SqrLength > 0f) Transform.Position += moved;
        Note(moved);
        if (hits.Count > 0) TellHits();
    }

    protected internal override void OnCreated()
    {
        base.OnCreated();
        ColliderStore.CompanyChanged(Object);
    }

    protected internal override void OnDestroyed()
    {
        base.OnDestroyed();
        ColliderStore.CompanyChanged(Object);
    }

    private protected override void Place(in Matrix4x4 placement)
    {
        var scale = Transform.WorldScale;
        var worldRadius = MathF.Abs(radius) * MathF.Max(MathF.Abs(scale.x), MathF.Abs(scale.z));
        var half = MathF.Max(MathF.Abs(height * scale.y) * 0.5f - worldRadius, 0f);
        Place(placement.MultiplyPoint(center), Solid.Capsule(new Vector3(0f, half), worldRadius));
    }

    private Vector3 Slide(in Solid body, Vector3 from, Vector3 way)
    {
        Vector3 moved = default, rest = way, firstWall = default;
        for (var surface = 0; surface <= MostSurfaces; surface++)
        {
            var length = rest.Length;
            if (length < 1e-6f) break;
            var direction = rest / length;
            var travelled = Travel(body, from + moved, direction, length, out var hit);
            moved += direction * travelled;
            if (hit.Collider is null) break;
            rest -= direction * travelled;
            var wall = hit.Normal;
            if (wall.y < LowestFloorNormal) wall = new Vector3(wall.x, 0f, wall.z).Normalized;
            rest = Vector3.ProjectOnPlane(rest, wall);
            // Between two walls, the character can only move along the line in which they intersect.
            if (surface > 0 && Vector3.Dot(rest, firstWall) < -1e-4f * length) rest = Vector3.Project(rest, Vector3.Cross(firstWall, wall));
            // Stops if the rest of the move leads backwards. In a sharp corner, the character would otherwise slide back and forth.
            if (Vector3.Dot(rest, way) <= 0f) break;
            firstWall = wall;
        }

        return moved;
    }

    /// <summary>Returns how far the capsule can move in a straight line.</summary>
    private float Travel(in Solid body, Vector3 from, Vector3 direction, float length, out RayHit hit)
    {
        hit = default;
        if (length <= 0f) return 0f;
        if (!Obstruction.Find(this, body, from, direction, length, true, out hit)) return length;
        if (HearsControllerHits) hits.Add(new ControllerHit(this, hit, direction));
        return hit.Distance;
    }

    private void TellHits()
    {
        // Copied, because a listener may move the controller again, which adds hits to the list.
        ControllerHit[] told = [.. hits];
        hits.Clear();
        foreach (var hit in told)
        {
            for (var i = 0; i < Object.ComponentList.Count; i++)
            {
                var component = Object.ComponentList[i];
                if (component.IsDestroyed) continue;
                try
                {
                    component.OnControllerHit(hit);
                }
                catch (Exception error)
                {
                    EngineLog.Exception(error, component);
                }
            }
        }
    }

    private void Note(Vector3 moved)
    {
        // Moves within the same physics step or frame are added up.
        if (movedByStep != Time.InPhysicsStep || movedInStep != FrameClock.Step || (!movedByStep && movedInFrame != Time.FrameCount))
            covered = default;
        covered += moved;
        coveredIn = Time.Delta;
        movedByStep = Time.InPhysicsStep;
        movedInStep = FrameClock.Step;
        movedInFrame = Time.FrameCount;
    }
}
