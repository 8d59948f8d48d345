using System;
using System.Collections.Generic;
using Engine;

/// <summary>
/// Tests whether a block can move to a cell, and reserves cells by placing invisible colliders of the block's shape there.
/// </summary>
public partial class GridMoverPingable
{
    /// <summary>
    /// Size of the invisible collider relative to the block. Slightly smaller, so that it passes between neighbouring blocks.
    /// </summary>
    private const float Slimness = 0.99f;

    private const float GroundTolerance = 0.01f;
    private const int notPlayerMask = ~(1 << GameLayers.Player | 1 << Layers.NonCollideable);

    private readonly List<Collider> colliders = [];
    private Bounds bounds;

    private RigidBody? objectReserver;
    private BoxCollider objectReserverCollider = null!;
    private RigidBody playerReserver = null!;
    private CapsuleCollider playerReserverCollider = null!;
    private BoxCollider? pathReserver;
    private int pathReserveTargetX;
    private int pathReserveTargetY;

    /// <summary>Whether the block hasn't reserved a cell. Its invisible collider then moves with the block.</summary>
    private bool IsAffixed => objectReserver is null || objectReserver.Transform.Parent is not null;

    private bool IsPathReserved => pathReserver is { Enabled: true };

    /// <summary>
    /// Reserves a cell for the block. Returns false if the block can't move there, or if the hero moves it but can't follow.
    /// </summary>
    public bool ReservePosition(int x, int y, bool isPlayerMove)
    {
        if (objectReserver is null) return false;
        objectReserver.Position = cachedRigidBody.Position;
        if (!RayTestLayer(x, y) || !SweepTestObject((x, y), isPlayerMove, out _)) return false;
        var way = GetPosition(x, y) - cachedRigidBody.Position;
        if (isPlayerMove)
        {
            if (!CanPlayerFollow(way))
            {
                MoveFailed();
                return false;
            }

            animationDirection = Vector3.Dot(Transform.Position - PlayerManager.Position, way);
        }

        Detach(x, y);
        return true;
    }

    public bool ReservePath(int x, int y) => ReservePath(this.x, this.y, x, y);

    /// <summary>
    /// Reserves the cells through which the block will move, including the target but not the source. Always returns true.
    /// </summary>
    public bool ReservePath(int sourceX, int sourceY, int targetX, int targetY)
    {
        if (pathReserver is null) return true;
        (pathReserveTargetX, pathReserveTargetY) = (targetX, targetY);
        float firstX = sourceX + Sign(targetX - sourceX), firstY = sourceY + Sign(targetY - sourceY);
        pathReserver.Transform.SetParent(null, keepWorldPlacement: true);
        pathReserver.Transform.Position = GetPosition((firstX + targetX) * 0.5f, (firstY + targetY) * 0.5f);
        var size = new Vector3(gridSize * (MathF.Abs(targetX - firstX) + 1f), 0f, gridSize * (MathF.Abs(targetY - firstY) + 1f))
            .InverseScale(pathReserver.Transform.WorldScale);
        pathReserver.Size = new Vector3(size.x, pathReserver.Size.y, size.z);
        pathReserver.Enabled = true;
        return true;
    }

    /// <summary>Tests how far the block could move, up to the given number of cells. Returns true if the whole way is free.</summary>
    /// <param name="distance">Distance in metres to the first obstacle or to the end of the ground. If the whole way is free, the number of
    /// cells instead.</param>
    public bool ReachTestObject(int x, int y, bool isPlayerMove, out float distance)
    {
        int count = Math.Max(Math.Abs(x), Math.Abs(y)), stepX = Sign(x), stepY = Sign(y);
        var grounded = 0;
        while (grounded < count && RayTestLayer(this.x + stepX * grounded, this.y + stepY * grounded)) grounded++;
        var cells = Math.Min(Math.Max(grounded - 1, 0), count);
        var isClear = SweepTestObject((this.x + stepX * cells, this.y + stepY * cells), isPlayerMove, out var hit);
        distance = isClear ? count : hit.Distance;
        if (grounded == count) return isClear;
        distance = MathF.Min(gridSize * cells, distance);
        return false;
    }

    private void MeasureBlock()
    {
        GetAllInChildren(colliders, includeInactive: true);
        if (colliders.Count == 0)
        {
            this.Error("Could not find colliders of grid moveable {0}", Name);
            return;
        }

        Vector3 min = Vector3.PositiveInfinity, max = -Vector3.PositiveInfinity;
        foreach (var collider in colliders)
        {
            if (collider.IsTrigger) continue;
            var extents = ExtentsOf(collider);
            for (var corner = 0; corner < 8; corner++)
            {
                var sides = new Vector3((corner & 1) * 2f - 1f, (corner & 2) - 1f, (corner >> 2) * 2f - 1f);
                var point = Transform.InverseTransformPoint(collider.Transform.TransformPoint(Vector3.Scale(extents, sides)));
                (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
            }
        }

        if (min.x <= max.x) bounds = Bounds.FromCorners(min, max);
    }

    private Vector3 ExtentsOf(Collider collider)
    {
        switch (collider)
        {
            case BoxCollider box:
                return box.Size * 0.5f;
            case SphereCollider sphere:
                return Vector3.One * sphere.Radius;
            case CapsuleCollider capsule:
                var extents = Vector3.One * capsule.Radius;
                extents[capsule.Direction] = MathF.Max(capsule.Height * 0.5f, capsule.Radius);
                return extents;
            case MeshCollider mesh:
                return mesh.Mesh?.Bounds.extents ?? default;
            default:
                this.Error("Unknown collider type");
                return default;
        }
    }

    private void MakeReservers()
    {
        objectReserver = MakeReserver("Object Reserver", Object.Layer).Add<RigidBody>();
        objectReserver.IsKinematic = true;
        objectReserverCollider = AddBox(objectReserver.Object);

        playerReserver = MakeReserver("Player Reserver", PlayerManager.Layer).Add<RigidBody>();
        playerReserver.IsKinematic = true;
        playerReserverCollider = playerReserver.Object.Add<CapsuleCollider>();
        playerReserverCollider.Enabled = false;
        foreach (var collider in colliders) Physics.IgnorePair(playerReserverCollider, collider);

        pathReserver = AddBox(MakeReserver("Path Reserver", Object.Layer));
    }

    private SceneObject MakeReserver(string name, int layer)
    {
        var reserver = new SceneObject(name) { Layer = layer };
        reserver.Transform.SetParent(Transform, keepWorldPlacement: false);
        reserver.Transform.Rotation = GridRotation;
        return reserver;
    }

    private BoxCollider AddBox(SceneObject reserver)
    {
        var box = reserver.Add<BoxCollider>();
        box.Enabled = false;
        (box.Center, box.Size) = (bounds.center, bounds.extents * (2f * Slimness));
        return box;
    }

    /// <summary>Returns whether the first collider below a cell is ground.</summary>
    private bool RayTestLayer(int x, int y)
    {
        var height = Transform.WorldScale.y * bounds.extents.y;
        return Physics.RayCast(GetPosition(x, y) + Vector3.Up * GroundTolerance, Vector3.Down, out var hit, height + 2f * GroundTolerance,
            notPlayerMask, TriggerRule.Ignore)
            && LayerUtility.Test(hit.Collider.Object.Layer, groundLayers);
    }

    /// <summary>
    /// Returns whether the block's invisible collider can move to a cell. The hero is not an obstacle if he moves the block himself.
    /// </summary>
    private bool SweepTestObject((int X, int Y) cell, bool isPlayerMove, out RayHit hit)
    {
        hit = default;
        if (objectReserver is null) return false;
        var wasReserving = objectReserverCollider.Enabled;
        objectReserverCollider.Enabled = true;
        if (PlayerManager.Collider is { } hero) Physics.IgnorePair(hero, objectReserverCollider, isPlayerMove);
        var way = GetPosition(cell.X, cell.Y) - objectReserver.Position;
        var isHit = objectReserver.Sweep(way, out hit, way.Length);
        objectReserverCollider.Enabled = wasReserving;
        if (isHit) lastFailedObjectHit = hit.Collider.Object;
        return !isHit;
    }

    /// <summary>
    /// Returns whether the hero, who stands in front of the block or behind it, can move by the same distance as the block.
    /// </summary>
    private bool CanPlayerFollow(Vector3 way)
    {
        var position = PlayerManager.Position;
        if (PlayerManager.Movement is { NavigationLocked: true } && Navigation.Trace(position, position + way, out _)) return false;

        var capsule = PlayerManager.Capsule;
        (playerReserverCollider.Radius, playerReserverCollider.Height) = (capsule.Radius, capsule.Height);
        playerReserverCollider.Center = new Vector3(0f, MathF.Max(capsule.Height * 0.5f, capsule.Radius), 0f);
        playerReserver.Position = position + Vector3.Up * PlayerManager.SkinWidth;
        playerReserverCollider.Enabled = true;
        var isHit = playerReserver.Sweep(way, out _, way.Length);
        playerReserverCollider.Enabled = false;
        return !isHit;
    }

    private void Detach(int x, int y)
    {
        if (objectReserver is null) return;
        objectReserver.Transform.SetParent(null, keepWorldPlacement: true);
        objectReserver.Position = GetPosition(x, y);
        objectReserverCollider.Enabled = true;
    }

    private void Affix()
    {
        if (objectReserver is null) return;
        objectReserverCollider.Enabled = false;
        objectReserver.Transform.SetParent(Transform, keepWorldPlacement: true);
    }

    private void ReleasePath()
    {
        if (pathReserver is not null) pathReserver.Enabled = false;
    }

    protected override void OnDestroyed()
    {
        // Invisible colliders that reserve cells aren't children of the block. They must be destroyed separately, or they would block the
        // way forever.
        objectReserver.OrNull()?.Object.Destroy();
        pathReserver.OrNull()?.Object.Destroy();
    }
}
