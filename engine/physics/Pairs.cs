namespace Engine;

/// <summary>Determines which colliders can collide with each other.</summary>
internal static class Pairs
{
    public static bool CanMeet(Collider a, Collider b) =>
        !ReferenceEquals(a, b)
        && Layers.Meet(a.Object.Layer, b.Object.Layer)
        && (a.Owner is not { } owner || !ReferenceEquals(owner, b.Owner))
        && !IgnoredPairs.Contains(a, b);
}
