using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Vimbrel.Content;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Finds visible surfaces of different colours in the same plane. Rounding decides for each pixel which of them is shown, so they flicker
/// when the camera moves. Because the camera never rotates, a whole room can be checked at once, without drawing it.
/// </summary>
public static class SharedPlanes
{
    /// <summary>The distance in metres between two checked points of the view.</summary>
    private const float Grain = 0.03f;

    /// <summary>The depth in metres that separates two surfaces reliably.</summary>
    private const float Apart = 1e-4f;

    /// <summary>The smallest difference of a colour channel that players notice, from 0 to 1.</summary>
    private const float Noticeable = 0.04f;

    /// <summary>The smallest area in square metres that players notice.</summary>
    private const float Smallest = 0.02f;

    /// <summary>Describes all such surfaces that the camera can show while the hero is anywhere on the navmesh.</summary>
    public static IEnumerable<string> Find()
    {
        var camera = Camera.Main!;
        var toView = Quaternion.Inverse(camera.Transform.Rotation);
        var view = new Vector3(camera.OrthographicSize * camera.Aspect, camera.OrthographicSize);
        var gaze = SceneObject.FindFirst<Gaze>();
        Vector3 low = Vector3.PositiveInfinity, high = -low;
        foreach (var hero in Navigation.Triangles.Corners)
        {
            // The camera keeps to the room's limits if there are any, unless the hero would be too far from the centre of the view.
            var middle = toView * (gaze is null ? hero : Vector3.Min(Vector3.Max(hero, gaze.from), gaze.to));
            var near = view * (1f - (gaze?.margin ?? 0f));
            low = Vector3.Min(low, Vector3.Min(middle - view, toView * hero - near));
            high = Vector3.Max(high, Vector3.Max(middle + view, toView * hero + near));
        }

        int width = (int)((high - low).x / Grain), height = (int)((high - low).y / Grain);
        // For each point of the view, the nearest face, and another one in the same plane.
        var seen = new (Face? Nearest, Face? Other)[width * height];
        foreach (var face in FacesOf(camera, point => (toView * point - low) / Grain))
        {
            for (var y = Math.Max((int)face.Low, 0); y < Math.Min(face.High, height); y++)
            {
                var (left, right) = face.RowAt(y);
                for (var x = Math.Max((int)MathF.Ceiling(left), 0); x < Math.Min(right, width); x++)
                {
                    ref var point = ref seen[y * width + x];
                    var behind = point.Nearest is null ? -1f : (face.DepthAt(x, y) - point.Nearest.DepthAt(x, y)) * Grain;
                    if (behind < -Apart) point = (face, null);
                    else if (behind < Apart && face.Fights(point.Nearest!, x, y)) point.Other = face;
                }
            }
        }

        return Enumerable.Range(0, seen.Length).Where(i => seen[i].Other is not null)
            .GroupBy(i => (seen[i].Nearest!.Name, seen[i].Other!.Name))
            .Where(static fight => fight.Count() * Grain * Grain > Smallest)
            .Select(fight =>
            {
                var i = fight.ElementAt(fight.Count() / 2);
                var at = new Vector3(i % width, i / width, seen[i].Nearest!.DepthAt(i % width, i / width));
                var place = camera.Transform.Rotation * (at * Grain + low);
                return string.Create(CultureInfo.InvariantCulture,
                    $"{fight.Key.Item1} and {fight.Key.Item2} at {place}: {fight.Count() * Grain * Grain:0.00} m²");
            });
    }

    /// <summary>Returns all opaque triangles that face the camera.</summary>
    private static List<Face> FacesOf(Camera camera, Func<Vector3, Vector3> toView)
    {
        var faces = new List<Face>();
        foreach (var renderer in Visibility.All)
        {
            if (renderer is not MeshRenderer { ShownMesh: { } mesh } || (camera.LayerMask >> renderer.Object.Layer & 1) == 0) continue;
            var place = renderer.Transform.LocalToWorld;
            for (var part = 0; part < mesh.SubMeshCount; part++)
            {
                if (renderer.ShownMaterials[Math.Min(part, renderer.ShownMaterials.Length - 1)] is not { } material
                    || material.RenderQueue >= RenderQueue.FirstTransparent) continue;
                var corners = mesh.GetTriangles(part);
                for (var i = 0; i < corners.Length; i += 3)
                {
                    var (a, b, c) = (corners[i], corners[i + 1], corners[i + 2]);
                    var face = new Face(renderer.Object.Name, At(a), At(b), At(c), Tint(a), Tint(b), Tint(c));
                    if (face.FacesCamera) faces.Add(face);
                }

                Vector3 At(int corner) => toView(place.MultiplyPoint(mesh.Vertices[corner]));
                Vector3 Tint(int corner)
                {
                    Color paint = corner < mesh.Colors.Length ? (Color)mesh.Colors[corner] : Color.White, own = material.Color;
                    return new Vector3(paint.r * own.r, paint.g * own.g, paint.b * own.b);
                }
            }
        }

        return faces;
    }

    /// <summary>A triangle in the camera's view, measured in checked points, with z as its depth.</summary>
    private sealed class Face(string name, Vector3 a, Vector3 b, Vector3 c, Vector3 tintA, Vector3 tintB, Vector3 tintC)
    {
        private readonly Vector3 normal = Vector3.Cross(b - a, c - a);

        public string Name => name;
        public bool FacesCamera => normal.z < 0f;
        public float Low => MathF.Min(a.y, MathF.Min(b.y, c.y));
        public float High => MathF.Max(a.y, MathF.Max(b.y, c.y));

        /// <summary>Returns both ends of the triangle in a row of points.</summary>
        public (float Left, float Right) RowAt(float y)
        {
            var (left, right) = (float.PositiveInfinity, float.NegativeInfinity);
            Cross(a, b);
            Cross(b, c);
            Cross(c, a);
            return (left, right);

            void Cross(Vector3 from, Vector3 to)
            {
                if (from.y > y == to.y > y) return;
                var x = from.x + (to.x - from.x) * (y - from.y) / (to.y - from.y);
                (left, right) = (MathF.Min(left, x), MathF.Max(right, x));
            }
        }

        public float DepthAt(float x, float y) => a.z - (normal.x * (x - a.x) + normal.y * (y - a.y)) / normal.z;

        /// <summary>Whether another face at the same depth has a different colour, and doesn't only cross this face there.</summary>
        public bool Fights(Face other, float x, float y)
        {
            var difference = TintAt(x, y) - other.TintAt(x, y);
            return Math.Max(MathF.Abs(difference.x), Math.Max(MathF.Abs(difference.y), MathF.Abs(difference.z))) > Noticeable
                && MathF.Abs(DepthAt(x + 1f, y + 1f) - other.DepthAt(x + 1f, y + 1f)) * Grain < Apart * 2f;
        }

        private Vector3 TintAt(float x, float y)
        {
            Vector3 right = b - a, up = c - a;
            var shareB = ((x - a.x) * up.y - (y - a.y) * up.x) / normal.z;
            var shareC = (right.x * (y - a.y) - right.y * (x - a.x)) / normal.z;
            return tintA + (tintB - tintA) * shareB + (tintC - tintA) * shareC;
        }
    }
}
