using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Adds visible light rays around lamps. At the highest quality, a separate camera renders them as a mask that brightens the darkness;
/// otherwise only a few short rays are drawn.
/// </summary>
internal static class Rays
{
    /// <summary>Maximum length in metres of rays that are drawn without a mask. Longer rays would reach into the ground.</summary>
    private const float PlainReach = 1.7f;

    /// <summary>Adds a camera to the main camera that renders only light rays.</summary>
    public static Camera AddMask(Camera eye)
    {
        eye.LayerMask &= ~(1 << LightCaster.BACKGROUNDLAYER);
        var mask = new SceneObject("Light mask").Add<Camera>();
        mask.Transform.SetParent(eye.Transform, keepWorldPlacement: false);
        mask.Orthographic = true;
        mask.OrthographicSize = eye.OrthographicSize;
        mask.Near = eye.Near;
        mask.Far = eye.Far;
        mask.LayerMask = 1 << LightCaster.BACKGROUNDLAYER;
        mask.ClearColor = Color.Black;
        mask.Order = -1f;
        mask.Object.Add<CameraReplacementShader>();
        mask.Object.Add<LightCasterCamera>();
        return mask;
    }

    /// <summary>
    /// Adds a ring of rays that faces the camera. The caller can scale the returned object with the strength of the lamp.
    /// </summary>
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
        caster.skinnedMeshRenderer = figure;
        caster.meshFilter = shown;
        caster.plain = plain.Object.Add<MeshRenderer>();
        caster.plain.SharedMaterial = new Material("Level/LightColumn") { Name = "Plain rays", Color = color with { a = color.a * 0.22f } };
        return wreath;
    }

    private static Mesh Cut(float radius, RandomSource chance)
    {
        const int rays = 11;
        // Each ray gets wider outwards. The values are distance, half width and brightness, the first two relative to the radius.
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
