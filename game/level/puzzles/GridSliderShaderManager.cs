/*
 * Chooses one light per frame by setting IsActive, which each light reads when it picks its next
 * state. Lights register themselves through Add when they start. The manager doesn't touch their
 * brightness, so the previous light fades out by itself while the new one fades in.
 */
using System.Collections.Generic;
using Engine;

/// <summary>Activates only the light strip of the sliding block nearest to the hero.</summary>
public sealed class GridSliderShaderManager : Component
{
    private static readonly Singleton<GridSliderShaderManager> Single = new(perScene: true, static manager => manager.Initialize());

    private readonly List<GridSliderProjectorLight> gridSliders = [];

    public static GridSliderShaderManager Instance => Single.Ensure()!;
    public static bool Exists => Single.Current is not null;

    public static void EnsureExistence() => Single.Ensure();
    public static void Add(GridSliderProjectorLight light) => Instance.gridSliders.Add(light);

    protected override void OnStart() => Single.Claim(this, "Grid Slider Shader Manager");

    protected override void OnFrame()
    {
        var hero = PlayerManager.Position;
        GridSliderProjectorLight? nearest = null;
        var least = float.PositiveInfinity;
        foreach (var light in gridSliders)
        {
            if (light.IsDestroyed) continue;
            light.IsActive = false;
            // Squared distances give the same order without a root. With 9, 4 and 4, the second
            // light wins, because an equal distance doesn't replace the earlier one.
            var distance = (light.Transform.Position - hero).SqrLength;
            if (distance >= least) continue;
            (nearest, least) = (light, distance);
        }

        if (nearest is not null) nearest.IsActive = true;
    }

    private void Initialize() => Object.Name = "Grid Slider Shader Manager";
}
