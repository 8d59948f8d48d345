using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Creates simple colliders for physics tests.</summary>
public static class Props
{
    public static BoxCollider Box(Vector3 position, Vector3 size, string name = "Box", int layer = 0)
    {
        var box = Make<BoxCollider>(position, name, layer);
        box.Size = size;
        return box;
    }

    public static SphereCollider Ball(Vector3 position, float radius, string name = "Ball", int layer = 0)
    {
        var ball = Make<SphereCollider>(position, name, layer);
        ball.Radius = radius;
        return ball;
    }

    /// <summary>Creates a terrain of squares of 1 m with the given heights. Both triangles of each square face up.</summary>
    public static MeshCollider Ground(int width, int depth, Func<int, int, float> height, string name = "Ground")
    {
        var corners = new Vector3[(width + 1) * (depth + 1)];
        var triangles = new List<int>();
        for (var x = 0; x <= width; x++)
            for (var z = 0; z <= depth; z++)
            {
                var at = x * (depth + 1) + z;
                corners[at] = new Vector3(x, height(x, z), z);
                if (x < width && z < depth) triangles.AddRange([at, at + 1, at + depth + 1, at + depth + 1, at + 1, at + depth + 2]);
            }

        return Surface(corners, [.. triangles], name);
    }

    public static MeshCollider Surface(Vector3[] corners, int[] triangles, string name = "Surface")
    {
        var surface = Make<MeshCollider>(default, name);
        surface.Mesh = new Mesh(name) { Vertices = corners, Triangles = triangles };
        return surface;
    }

    public static T Make<T>(Vector3 position, string name, int layer = 0) where T : Component
    {
        var thing = new SceneObject(name) { Layer = layer };
        thing.Transform.Position = position;
        return thing.Add<T>();
    }

    /// <summary>Adds a kinematic rigid body to the collider's object.</summary>
    public static T WithBody<T>(this T collider) where T : Collider
    {
        collider.Object.Add<RigidBody>();
        return collider;
    }

    public static T AsTrigger<T>(this T collider) where T : Collider
    {
        collider.IsTrigger = true;
        return collider;
    }

    public static bool Near(Vector3 a, Vector3 b, float tolerance = 0.001f) => Vector3.Distance(a, b) <= tolerance;
    public static bool Near(float a, float b, float tolerance = 0.001f) => MathF.Abs(a - b) <= tolerance;
}
