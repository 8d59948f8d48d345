using System;
using System.Collections.Generic;

namespace Engine;

internal static class PhysicsWorld
{
    private static readonly List<RigidBody> requests = [];
    private static readonly Comparison<RigidBody> parentsFirst = static (a, b) => Depth(a) != Depth(b)
        ? Depth(a) - Depth(b) : a.InstanceId - b.InstanceId;

    static PhysicsWorld() => CleanStart.Register(requests.Clear);

    /// <summary>Ends each physics step: moves kinematic bodies, simulates falling bodies and raises collision events.</summary>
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
        // Parents are moved before their children. If a parent were moved later, it would carry its children away from their target
        // positions.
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
