using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Updates bodies and colliders in each physics step.</summary>
internal static class PhysicsWorld
{
    private static readonly List<RigidBody> requests = [];
    private static readonly Comparison<RigidBody> parentsFirst = static (a, b) => Depth(a) != Depth(b)
        ? Depth(a) - Depth(b) : a.InstanceId - b.InstanceId;

    static PhysicsWorld() => CleanStart.Register(requests.Clear);

    /// <summary>
    /// Runs at the end of each physics step: moves kinematic bodies, simulates falling bodies and raises collision events.
    /// </summary>
    public static void Step()
    {
        CarryOutRequests();
        FallingBodies.Simulate(Time.Delta);
        Encounters.Update();
    }

    public static void Request(RigidBody body) => requests.Add(body);

    private static void CarryOutRequests()
    {
        if (requests.Count == 0) return;
        requests.RemoveAll(static body => body.IsDestroyed);
        // Parents are moved first. Otherwise, moving a parent would also move its children away from their target positions, which are in
        // world space.
        requests.Sort(parentsFirst);
        foreach (var body in requests) body.CarryOutRequest();
        requests.Clear();
    }

    private static int Depth(RigidBody body)
    {
        var depth = 0;
        for (var above = body.Transform.Parent; above is not null; above = above.Parent) depth++;
        return depth;
    }
}
