using System;
using System.Collections.Generic;

namespace Engine.Tests;

/// <summary>Builds navmeshes for tests.</summary>
internal static class Floors
{
    /// <summary>Height of the navmesh above the floor.</summary>
    public const float Lift = 0.08f;

    /// <summary>
    /// Creates a hall of 10 × 10 m with a pillar, a room that overlaps the hall, a corridor from that room, and a ramp from the hall to a
    /// bridge above the corridor.
    /// </summary>
    public static NavigationMeshBuilder HallAndBridge()
    {
        var builder = new NavigationMeshBuilder();
        builder.Floor("Hall", 0f, 0f, 10f, 10f);
        builder.Floor("Room", 8f, 2f, 20f, 8f);
        builder.Floor("Corridor", 12f, 7f, 14f, 24f);
        builder.Walk("Ramp", 0, new(2f, 0f, 10f), new(2f, 3f, 16f), new(4f, 3f, 16f), new(4f, 0f, 10f));
        builder.Floor("Bridge", 2f, 16f, 16f, 18f, 3f);
        builder.Block("Pillar", -1f, 1f, new(4f, 4f), new(4f, 6f), new(6f, 6f), new(6f, 4f));
        return builder;
    }

    public static void Floor(this NavigationMeshBuilder builder, string name, float left, float back, float right, float front,
        float height = 0f, int area = 0) =>
        builder.Walk(name, area, new(left, height, back), new(left, height, front), new(right, height, front), new(right, height, back));

    /// <summary>Builds the navmesh and adds it to the scene.</summary>
    public static NavigationTriangles Lay(this NavigationMeshBuilder builder)
    {
        var triangles = builder.Build();
        new SceneObject("Walkable").Add<NavigationMesh>().Triangles = triangles;
        return triangles;
    }

    /// <summary>Returns the edges that belong to only one triangle.</summary>
    public static List<(int From, int To)> Border(NavigationTriangles mesh)
    {
        var edges = new HashSet<(int, int)>();
        for (var i = 0; i < mesh.Indices.Length; i++)
            if (!edges.Add((mesh.Indices[i], mesh.Indices[i % 3 == 2 ? i - 2 : i + 1])))
                throw new InvalidOperationException("Two triangles use an edge in the same direction.");
        var border = new List<(int, int)>();
        foreach (var (from, to) in edges)
            if (!edges.Contains((to, from))) border.Add((from, to));
        return border;
    }
}
