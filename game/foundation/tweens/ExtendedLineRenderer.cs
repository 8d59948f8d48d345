using System;
using Engine;

/// <summary>Creates a flat ribbon along points in world space as its object's mesh.</summary>
public sealed class ExtendedLineRenderer : Component
{
    public float width = 1f;

    /// <summary>Width at the end of the ribbon, as a fraction of the width at the start.</summary>
    public float widthEndMultiplier = 1f;

    public float offsetY;
    public bool useLookRotation = true;
    public bool useExtraRotation;
    public float uvXMultiplier = 1f;
    public float uvXOffset;
    public bool flipUV;

    /// <summary>Rotation of the ribbon in degrees around the line between its ends.</summary>
    public float rotate;

    private readonly MeshBuilder builder = new();
    private Mesh? mesh;

    /// <summary>Each point has its own texture coordinate along the ribbon.</summary>
    public void CreateLine(ReadOnlySpan<Vector3> points, ReadOnlySpan<float> v)
    {
        if (points.Length < 2) return;
        builder.Clear();
        var extra = useExtraRotation ? Quaternion.AngleAxis(rotate, points[0] - points[^1]) : Quaternion.Identity;
        for (var i = 0; i < points.Length; i++)
        {
            // The direction at a point leads from the previous point to the next one.
            var direction = points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)];
            var rotation = (useLookRotation ? Quaternion.LookRotation(direction) : Quaternion.Identity) * extra;
            var narrowing = (float)i / points.Length * (widthEndMultiplier - 1f) + 1f;
            BuildSegment(points[i], width * narrowing, v[i], i > 0, rotation);
        }

        if (!mesh.Exists()) mesh = new Mesh("ExtendedLineMesh");
        builder.FillMesh(mesh);
        Get<MeshFilter>()!.SharedMesh = mesh;
    }

    protected override void OnDestroyed() => mesh?.Destroy();

    private void BuildSegment(Vector3 center, float width, float v, bool buildTriangles, Quaternion rotation)
    {
        center -= Transform.Position;
        var side = rotation * new Vector3(0f, width);
        var offset = rotation * new Vector3(0f, offsetY);
        builder.Vertices.Add(center + side + offset);
        builder.Vertices.Add(center - side + offset);
        builder.Normals.Add(center);
        builder.Normals.Add(center);
        var along = uvXMultiplier * v + uvXOffset;
        builder.UVs.Add(new Vector2(along, flipUV ? 1f : 0f));
        builder.UVs.Add(new Vector2(along, flipUV ? 0f : 1f));
        if (!buildTriangles) return;
        var corners = builder.Vertices.Count;
        builder.AddTriangle(corners - 1, corners - 3, corners - 2);
        builder.AddTriangle(corners - 3, corners - 4, corners - 2);
    }
}
