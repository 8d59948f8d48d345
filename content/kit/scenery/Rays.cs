using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Light that has a shape: rays about a lamp. In the best quality a camera of their own draws them, and the dark opens where they fall;
/// else a few short ones shine about the lamp.
/// </summary>
internal static class Rays
{
    /// <summary>Where no mask is drawn, only a short wreath shines about the lamp: it ends above the ground.</summary>
    private const float PlainReach = 1.7f;

    /// <summary>Gives a room's eye its companion, who sees nothing but light.</summary>
    public static Camera AddMask(Camera eye)
    {
        eye.LayerMask &= ~(1 << LightCaster.BACKGROUNDLAYER);
        var mask = new SceneObject("Light mask").Add<Camera>();
        mask.Transform.SetParent(eye.Transform, keepWorldPlacement: false);
        (mask.Orthographic, mask.OrthographicSize, mask.Near, mask.Far) = (true, eye.OrthographicSize, eye.Near, eye.Far);
        (mask.LayerMask, mask.ClearColor, mask.Order) = (1 << LightCaster.BACKGROUNDLAYER, Color.Black, -1f);
        mask.Object.Add<CameraReplacementShader>();
        mask.Object.Add<LightCasterCamera>();
        return mask;
    }

    /// <summary>A wreath of rays that faces the eye. Whoever owns the lamp scales what this answers.</summary>
    public static Transform Around(Transform lamp, Vector3 at, float radius, Color color)
    {
        var wreath = new SceneObject("Rays").Transform;
        wreath.SetParent(lamp, keepWorldPlacement: false);
        wreath.LocalPosition = at;
        wreath.Object.Add<LookAtCam>();
        var figure = new SceneObject("Figure").Add<SkinnedRenderer>();
        figure.Transform.SetParent(wreath, keepWorldPlacement: false);
        figure.SharedMesh = Cut(radius, Scenery.ChanceOf("Rays", lamp.Position));
        figure.SharedMaterial = new Material("Level/LightColumn") { Name = "Rays", Color = color };
        var shown = new SceneObject("Light").Add<MeshFilter>();
        shown.Transform.SetParent(wreath, keepWorldPlacement: false);
        shown.SharedMesh = figure.SharedMesh;
        shown.Object.Add<MeshRenderer>().SharedMaterial = figure.SharedMaterial;
        var plain = new SceneObject("Plain rays").Add<MeshFilter>();
        plain.Transform.SetParent(wreath, keepWorldPlacement: false);
        plain.SharedMesh = Cut(Math.Min(radius, PlainReach), Scenery.ChanceOf("Rays", lamp.Position));
        var caster = wreath.Object.Add<LightCaster>();
        (caster.skinnedMeshRenderer, caster.meshFilter, caster.plain) = (figure, shown, plain.Object.Add<MeshRenderer>());
        caster.plain.SharedMaterial = new Material("Level/LightColumn") { Name = "Plain rays", Color = color with { a = color.a * 0.22f } };
        return wreath;
    }

    private static Mesh Cut(float radius, RandomSource chance)
    {
        const int rays = 11;
        // Each ray widens in three steps: at the lamp, where it is brightest, and at its end.
        (float Along, float Half, float Light)[] steps = [(0f, 0.03f, 1f), (0.45f, 0.09f, 0.76f), (1f, 0.22f, 0f)];
        var (corners, places, triangles) = (new Vector3[rays * 6], new Vector2[rays * 6], new int[rays * 12]);
        for (var i = 0; i < rays; i++)
        {
            var (sine, cosine) = MathF.SinCos((i + chance.Range(-0.25f, 0.25f)) * MathF.Tau / rays);
            Vector3 ahead = new Vector3(sine, cosine) * radius * chance.Range(0.75f, 1.2f), aside = new Vector3(cosine, -sine) * radius;
            for (var step = 0; step < 3; step++)
            {
                var (along, half, light) = steps[step];
                var at = i * 6 + step * 2;
                (corners[at], corners[at + 1]) = (ahead * along - aside * half, ahead * along + aside * half);
                (places[at], places[at + 1]) = (new Vector2(0f, light), new Vector2(1f, light));
                if (step < 2) ((int[])[at, at + 2, at + 3, at, at + 3, at + 1]).CopyTo(triangles, i * 12 + step * 6);
            }
        }

        return new Mesh("Rays") { Vertices = corners, Uvs = places, Triangles = triangles };
    }
}
