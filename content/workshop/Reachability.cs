using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>Finds parts of a level's navmesh that the hero can't reach: no path, jump or moving platform leads to them.</summary>
internal static class Reachability
{
    /// <summary>Minimum area of a reported part, in square metres. Smaller parts are only gaps between props.</summary>
    private const float LeastGround = 0.5f;

    public static IEnumerable<Vector3> PlacesOutOfReach(IReadOnlyList<SceneObject> roots)
    {
        if (All<NavigationMesh>(roots) is not [var mesh, ..]) yield break;
        var parts = mesh.FindParts(out var count);
        var isReached = new bool[count];
        foreach (var root in roots)
            if (root.Tag == PlayerManager.PLAYER_TAG) Reach(root.Transform.Position);
        // The hero arrives at these points when he jumps, rides or is moved. Moving platforms take him to both of their ends.
        foreach (var place in (ReadOnlySpan<List<Component>>)[[.. All<JumpPoint>(roots)], [.. All<JumpTarget>(roots)],
            [.. All<PlayerJumpPingable>(roots)], [.. All<PlayerWarpPingable>(roots)], [.. All<CheckPoint>(roots)]])
            foreach (var arrival in place) Reach(arrival.Transform.Position);
        // The positions of tentacles count as reached, because tentacles may stand on ground that the hero can't enter. Such ground isn't
        // reported.
        foreach (var bed in All<RatacleSpawnerPingable>(roots))
            foreach (var place in bed.areas) Reach(place.Position);
        foreach (var ground in All<Collider>(roots))
            if (ground.Object.Layer == GameLayers.Surface && Mover(ground) is { } mover)
                foreach (var end in (ReadOnlySpan<Transform>)[mover.Transform, mover.targetTransform])
                    Reach(ground.Bounds.center + end.Position - mover.Transform.Position + Vector3.Up * ground.Bounds.extents.y);
        var sizes = new float[count];
        var triangles = mesh.Triangles;
        for (var triangle = 0; triangle < parts.Length; triangle++)
        {
            var first = triangles.Corners[triangles.Indices[triangle * 3]];
            ref var size = ref sizes[parts[triangle]];
            size += Vector3.Cross(triangles.Corners[triangles.Indices[triangle * 3 + 1]] - first,
                triangles.Corners[triangles.Indices[triangle * 3 + 2]] - first).Length * 0.5f;
            if (isReached[parts[triangle]] || size < LeastGround) continue;
            isReached[parts[triangle]] = true;
            yield return first;
        }

        void Reach(Vector3 place)
        {
            if (mesh.TriangleAt(place) is >= 0 and var triangle) isReached[parts[triangle]] = true;
        }
    }

    private static TransformPingable? Mover(Component ground)
    {
        for (var at = ground.Transform; at is not null; at = at.Parent)
            if (at.Get<TransformPingable>() is { } mover) return mover;
        return null;
    }

    private static List<T> All<T>(IReadOnlyList<SceneObject> roots) where T : class
    {
        var (all, some) = (new List<T>(), new List<T>());
        foreach (var root in roots)
        {
            root.GetAllInChildren(some, includeInactive: true);
            all.AddRange(some);
        }

        return all;
    }
}
