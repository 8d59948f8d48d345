using System;
using Engine;

namespace Vimbrel.Content.W03;

/// <summary>Adds a large creature that lives in the lake. Only its back and one eye are visible.</summary>
internal static class Dweller
{
    private const int Pieces = 30;
    private static readonly Color Deep = new(0.16f, 0.28f, 0.36f), Light = new(0.30f, 0.48f, 0.50f), White = new(0.96f, 0.94f, 0.86f);

    /// <param name="at">Position at which the creature's tail comes out of the water. Its head is further to the right.</param>
    public static void SomebodyOld(this Scenery lake, Vector3 at)
    {
        var spine = Ways.Line("Somebody old", (new Vector3(0f, -0.9f, 0f), new Vector3(-0.4f, -0.6f, 0f)),
            (new Vector3(1.1f, 0.7f, 0.2f), new Vector3(-0.6f, 0f, 0f)), (new Vector3(2.3f, -0.9f, 0.1f), new Vector3(-0.5f, 0.3f, 0f)),
            (new Vector3(3.3f, 0.5f, -0.1f), new Vector3(-0.2f, -0.8f, 0f)),
            (new Vector3(3.9f, 1.5f, -0.3f), new Vector3(-0.5f, 0.1f, 0.1f)));
        spine.Transform.Position = at;
        for (var i = 0; i < spine.BezierPoints.Length; i++)
        {
            var bobs = spine.BezierPoints[i].Object.Add<MoveSine>();
            bobs.speed = 0.7f;
            bobs.moveAmount = new Vector3(0.1f, i % 2 == 0 ? 0.12f : 0.4f, 0f);
            bobs.timeOffset = i * 1.1f;
        }

        for (var i = 0; i < Pieces; i++)
        {
            var part = i / (Pieces - 1f);
            var width = 0.14f + 0.24f * MathF.Sin(MathF.PI * MathF.Min(0.12f + part * 0.9f, 0.8f));
            var card = new Card { Fineness = 0.6f }.Paint(i % 2 == 0 ? Deep : Light).Cone(8, width * 0.84f, width, -0.2f, 0.16f);
            var bone = lake.Place($"Back {i + 1}", card, at).Add<SplineIK>();
            bone.splineRig = spine;
            bone.percentPosition = part;
            bone.endOfChain = i == Pieces - 1;
            // The meshes of the creature's segments are upright cones, so they are rotated to lie along its spine.
            bone.rotationFix = new Vector3(90f, 0f, 0f);
        }

        Eye(spine);
    }

    /// <summary>Adds the eye, which moves with the head and always faces the camera.</summary>
    private static void Eye(BezierLine spine)
    {
        var head = new SceneObject("Old head") { Transform = { Rotation = Views.Rotation } };
        var rides = head.Add<SplineIK>();
        rides.splineRig = spine;
        rides.percentPosition = 1f;
        rides.lookatCurve = false;
        var eye = head.Below("Eye", new Vector3(-0.16f, -0.08f, -0.45f)).Add<SkinnedRenderer>();
        eye.SharedMesh = Ball();
        var pupil = new Material("Level/Paper") { Name = "Old eye" };
        pupil.SetTexture("_MainTex2", Pupil());
        eye.SharedMaterials = [new Material("Level/Paper") { Name = "Old lid" }, pupil];
        // The eye looks in different directions, with pauses.
        var looks = eye.Object.Add<TentacleEyeAnimation>();
        looks.xCurve = Glances(0f, -0.2f, -0.2f, 0.22f, 0.22f, 0f);
        looks.yCurve = Glances(0f, 0.06f, -0.1f, -0.1f, 0.12f, 0f);
    }

    private static Curve Glances(params float[] places)
    {
        var keys = new CurveKey[places.Length * 2];
        // The eye moves for 0.2 seconds to each position, and then rests there for 1.5 seconds.
        for (var i = 0; i < places.Length; i++)
            (keys[2 * i], keys[2 * i + 1]) = (new CurveKey(i * 1.7f, places[i]), new CurveKey(i * 1.7f + 1.5f, places[i]));
        return new Curve(keys) { wrapAfter = CurveWrap.Loop };
    }

    /// <summary>Returns the mesh of the eye: a white disc and its lid, both curved towards the camera.</summary>
    private static Mesh Ball()
    {
        const int rays = 18;
        var places = new Vector3[1 + rays * 2];
        var uvs = new Vector2[places.Length];
        var colors = new Color32[places.Length];
        (uvs[0], colors[0]) = (new Vector2(0.5f, 0.5f), White);
        var (disc, lid) = (new int[rays * 3], new int[rays * 6]);
        for (var i = 0; i < rays; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / rays);
            int inner = 1 + i, outer = 1 + rays + i, nextInner = 1 + (i + 1) % rays, nextOuter = nextInner + rays;
            (places[inner], places[outer]) = (new Vector3(sin * 0.3f, cos * 0.3f, 0.06f), new Vector3(sin * 0.4f, cos * 0.4f, 0.14f));
            uvs[inner] = new Vector2(0.5f + sin * 0.5f, 0.5f + cos * 0.5f);
            (colors[inner], colors[outer]) = (White, Deep);
            ReadOnlySpan<int> slice = [0, inner, nextInner], band = [inner, outer, nextOuter, inner, nextOuter, nextInner];
            slice.CopyTo(disc.AsSpan(i * 3));
            band.CopyTo(lid.AsSpan(i * 6));
        }

        var mesh = new Mesh("Old eye");
        mesh.SetVertices(places);
        mesh.SetUvs(uvs);
        mesh.SetColors(colors);
        mesh.SetTriangles([.. lid, .. disc], [new SubMesh(0, lid.Length), new SubMesh(lid.Length, disc.Length)]);
        mesh.RecalculateNormals();
        return mesh;
    }

    private static Texture2D Pupil()
    {
        const int size = 64;
        var pupil = new Texture2D(size, size) { Name = "Old pupil", Wrap = TextureWrap.Clamp };
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                var at = new Vector2((x + 0.5f) / size * 2f - 1f, (y + 0.5f) / size * 2f - 1f);
                var color = at.Length < 0.26f ? new Color(0.08f, 0.06f, 0.12f) : new Color(0.98f, 0.70f, 0.26f);
                pupil.SetPixel(x, y, color with { a = Math.Clamp((0.5f - at.Length) * 24f, 0f, 1f) });
            }

        return pupil;
    }
}
