using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Wheels that lie on the ground, tooth in tooth.</summary>
public static class GearTrains
{
    /// <summary>The first wheel lies here, each other one beside the one before it, in the direction of its angle.</summary>
    public static Gears Gears(this Scenery scenery, string name, Vector3 at, params ReadOnlySpan<(float Degrees, int Teeth)> train) =>
        new(scenery, name, at, train);
}
