namespace Engine;

/// <summary>The store of all colliders, and what happens to them in a physics step.</summary>
internal static class PhysicsWorld
{
    /// <summary>Last in each physics step: kinematic moves, falling bodies, contacts.</summary>
    public static void Step()
    {
    }
}
