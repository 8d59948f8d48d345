using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Adds paper stars that circle above a stunned enemy.</summary>
internal static class DizzyStars
{
    private static readonly Color Gold = new(1f, 0.86f, 0.36f);

    /// <summary>Adds the stars to an object that turns. They are only visible while the enemy's animator is in the given state.</summary>
    public static void Add(SceneObject ring, SceneObject foe, ControlledAnimator animator, string state, int count, float radius)
    {
        var stars = foe.Add<FearOfLossDizzy>();
        (stars.animator, stars.animatorState) = (animator, state);
        (stars.starRenderers, stars.trailRenderers) = (new MeshRenderer[count], new TrailRenderer[count]);
        var card = new Card { Fineness = 1f }.Paint(Gold);
        for (var ray = 0; ray < 5; ray++)
            card.At(default, Quaternion.AngleAxis(72f * ray, Vector3.Forward))
                .Cutout(0.04f, new(-0.05f, 0.03f), new(0f, 0.16f), new(0.05f, 0.03f), default);
        var (mesh, paper) = (card.Fold("Star"), new Material("Level/Paper") { Name = "Star" });
        paper.SetFloat("_GlowAmt", 0.5f);
        var light = CutPaper.Material("Star trail", static (_, y) => 1f - MathF.Abs(y));
        for (var i = 0; i < count; i++)
        {
            var star = ring.Below($"Star {i + 1}", Quaternion.Euler(0f, i * 360f / count, 0f) * Vector3.Forward * radius);
            star.Add<LookAtCam>();
            star.Add<MeshFilter>().SharedMesh = mesh;
            var shown = stars.starRenderers[i] = star.Add<MeshRenderer>();
            shown.SharedMaterial = paper;
            var trail = stars.trailRenderers[i] = star.Below("Trail").Add<TrailRenderer>();
            trail.StartWidth = 0.08f;
            trail.StartColor = new Color(1f, 0.92f, 0.6f, 0.8f);
            trail.Seconds = 0.18f;
            trail.SharedMaterial = light;
            shown.Enabled = trail.Enabled = false;
        }

        var grows = ring.Add<LocalScaleInterpolatee>();
        grows.min = 0f;
        grows.max = 1f;
        grows.target = ring.AddManaged<ControlledTransform>();
        stars.interpolator = foe.Below("Stars come and go").Add<TInterpolator>();
        stars.interpolator.durationIn = 0.25f;
        stars.interpolator.durationOut = 0.3f;
        stars.interpolator.interpolateeBehaviours = [grows];
    }
}
