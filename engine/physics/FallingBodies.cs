using System;
using System.Collections.Generic;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Dynamics;
using SimulatedBody = Jitter2.Dynamics.RigidBody;

namespace Engine;

/// <summary>
/// Simulates the few bodies that fall, roll or are pushed, with the solid colliders near them. Runs only while there are any.
/// </summary>
internal static class FallingBodies
{
    /// <summary>Maximum simulation step in seconds; longer ones would be unstable.</summary>
    private const float LongestStep = 1f / 60f;

    private static readonly List<FallingBody> falling = [];
    private static readonly Dictionary<(Collider Collider, int Part), SolidPart> level = [];
    private static readonly List<(Collider, int)> outdated = [];
    private static World? world;
    private static int step;

    static FallingBodies() => CleanStart.Register(End);

    public static void Add(RigidBody body)
    {
        world ??= new World { SolveMode = SolveMode.Deterministic, BroadPhaseFilter = new MeetingFilter(), Gravity = new(0f, -9.81f, 0f) };
        falling.Add(new FallingBody(world, body));
    }

    public static void Remove(RigidBody body)
    {
        var index = falling.FindIndex(candidate => ReferenceEquals(candidate.Body, body));
        if (index < 0) return;
        falling[index].Remove();
        falling.RemoveAt(index);
        if (falling.Count > 0) return;
        // This was the last falling body. With a new step number, the level's colliders count as unused, so Forget removes them from the
        // simulation. The simulation itself is kept for the next falling body, because it takes up hundreds of kilobytes.
        step++;
        Forget();
    }

    public static void Simulate(float seconds)
    {
        if (falling.Count == 0) return;
        step++;
        var parts = Math.Max(1, (int)MathF.Ceiling(seconds / LongestStep - 0.01f));
        foreach (var body in falling)
        {
            var bounds = body.Reach(seconds);
            var surroundings = new Surroundings(body.Body, Solid.Box(bounds.extents, Quaternion.Identity), bounds.center);
            ColliderStore.Visit(bounds.center, bounds.extents, default, 0f, ref surroundings);
        }

        Forget();
        foreach (var body in falling) body.Prepare(body.Body.TakeTorque(), seconds);
        for (var i = 0; i < parts; i++) world!.Step(seconds / parts, false);
        foreach (var body in falling) body.TakeResult();
    }

    /// <summary>
    /// Adds one convex part of a level's collider to the simulation. If the simulation already contains the unchanged part, it is only
    /// marked as needed in this step.
    /// </summary>
    private static void Include(Collider collider, int part)
    {
        collider.GetPart(part, out var solid, out var position);
        var key = (collider, part);
        if (level.TryGetValue(key, out var known))
        {
            if (known.Shape.Matches(solid, position))
            {
                known.Step = step;
                return;
            }

            world!.Remove(known.Body);
        }

        var body = world!.CreateRigidBody();
        var shape = new SolidShape(collider, solid, position);
        body.AddShape(shape, MassInertiaUpdateMode.Preserve);
        body.MotionType = MotionType.Static;
        level[key] = new SolidPart(body, shape) { Step = step };
    }

    /// <summary>Removes colliders no longer near a falling body.</summary>
    private static void Forget()
    {
        foreach (var (key, part) in level)
            if (part.Step != step) outdated.Add(key);
        foreach (var key in outdated)
        {
            world!.Remove(level[key].Body);
            level.Remove(key);
        }

        outdated.Clear();
    }

    private static void End()
    {
        falling.Clear();
        level.Clear();
        world?.Dispose();
        world = null;
    }

    private sealed class SolidPart(SimulatedBody body, SolidShape shape)
    {
        public SimulatedBody Body { get; } = body;
        public SolidShape Shape { get; } = shape;
        public int Step { get; set; }
    }

    private sealed class MeetingFilter : IBroadPhaseFilter
    {
        public bool Filter(IDynamicTreeProxy a, IDynamicTreeProxy b) => Pairs.CanMeet(((SolidShape)a).Collider, ((SolidShape)b).Collider);
    }

    private readonly struct Surroundings(RigidBody body, in Solid box, Vector3 center) : IBoxVisitor
    {
        private readonly Solid box = box;

        public float Visit(int item, float limit)
        {
            var collider = ColliderStore.Get(item);
            if (collider.IsTrigger || !collider.CanBeFound || collider.Owner is RigidBody { IsFalling: true }
                || ReferenceEquals(collider.Owner, body))
                return limit;
            var parts = new Parts(collider);
            collider.VisitParts(box, center, ref parts);
            return limit;
        }
    }

    private readonly struct Parts(Collider collider) : IBoxVisitor
    {
        public float Visit(int item, float limit)
        {
            Include(collider, item);
            return limit;
        }
    }
}
