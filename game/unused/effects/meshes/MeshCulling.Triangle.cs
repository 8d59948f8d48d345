using System;
using Engine;

public sealed partial class MeshCulling
{
    /// <summary>A triangle in world space and in the camera's image.</summary>
    public sealed class Triangle
    {
        public readonly int vertexA, vertexB, vertexC;

        private readonly Vector3 a, b, c;
        private readonly Vector3 normalA, normalB, normalC;

        /// <summary>The vertices in the camera's image: x and y from 0 to 1, and z as the distance from the camera.</summary>
        private readonly Vector3 aS, bS, cS;

        private readonly Vector2 low, high, v0, v1;
        private readonly float d00, d01, d11, denominator;

        public Triangle(ReadOnlySpan<int> indices, Vector3[] vertices, Vector3[] normals, Matrix4x4 localToWorld, Camera camera)
        {
            (vertexA, vertexB, vertexC) = (indices[0], indices[1], indices[2]);
            (a, b, c) = (localToWorld.MultiplyPoint(vertices[vertexA]), localToWorld.MultiplyPoint(vertices[vertexB]),
                localToWorld.MultiplyPoint(vertices[vertexC]));
            if (normals.Length > 0) (normalA, normalB, normalC) = (normals[vertexA], normals[vertexB], normals[vertexC]);
            (aS, bS, cS) = (camera.WorldToViewport(a), camera.WorldToViewport(b), camera.WorldToViewport(c));
            low = Vector3.Min(Vector3.Min(aS, bS), cS);
            high = Vector3.Max(Vector3.Max(aS, bS), cS);
            (v0, v1) = (bS - aS, cS - aS);
            (d00, d01, d11) = (Vector2.Dot(v0, v0), Vector2.Dot(v0, v1), Vector2.Dot(v1, v1));
            denominator = d00 * d11 - d01 * d01;
        }

        /// <summary>Whether the triangle has an area in the camera's image instead of being a line.</summary>
        public bool IsValid => denominator != 0f;

        public Vector3 GetNormal() => Vector3.Cross(a - b, a - c).Normalized;

        /// <summary>Returns whether at least one vertex faces a viewer who looks in the given direction.</summary>
        public bool Faces(Vector3 ahead) =>
            Vector3.Dot(normalA, ahead) < 0f || Vector3.Dot(normalB, ahead) < 0f || Vector3.Dot(normalC, ahead) < 0f;

        /// <summary>Points on the edges count as inside.</summary>
        public bool Contains(Vector2 point)
        {
            var (u, v, w) = Shares(point);
            return v is >= 0f and <= 1f && w is >= 0f and <= 1f && u is >= 0f and <= 1f;
        }

        public float GetDepth(Vector2 point)
        {
            var (u, v, w) = Shares(point);
            return u * aS.z + v * bS.z + w * cS.z;
        }

        public bool InterSectsWith(Vector2 from, Vector2 to)
        {
            if (low.x >= to.x || high.x <= from.x || low.y >= to.y || high.y <= from.y) return false;
            return Contains(from) || Contains(new Vector2(from.x, to.y)) || Contains(new Vector2(to.x, from.y)) || Contains(to)
                || Crosses(aS, bS, from, to) || Crosses(bS, cS, from, to) || Crosses(cS, aS, from, to);
        }

        /// <summary>Returns whether an edge crosses a rectangle: clips it at each side and checks whether a part remains.</summary>
        private static bool Crosses(Vector2 start, Vector2 end, Vector2 from, Vector2 to)
        {
            float enter = 0f, leave = 1f;
            var way = end - start;
            return Cut(-way.x, start.x - from.x) && Cut(way.x, to.x - start.x) && Cut(-way.y, start.y - from.y)
                && Cut(way.y, to.y - start.y);

            bool Cut(float slope, float room)
            {
                if (slope == 0f) return room >= 0f;
                var at = room / slope;
                if (slope < 0f) enter = Math.Max(enter, at);
                else leave = Math.Min(leave, at);
                return enter <= leave;
            }
        }

        private (float U, float V, float W) Shares(Vector2 point)
        {
            var away = point - (Vector2)aS;
            float d20 = Vector2.Dot(away, v0), d21 = Vector2.Dot(away, v1);
            float v = (d11 * d20 - d01 * d21) / denominator, w = (d00 * d21 - d01 * d20) / denominator;
            return (1f - v - w, v, w);
        }
    }
}
