using System;
using System.Collections.Generic;
using Engine;

/// <summary>Displays a wave of darkness, with lanes of light behind its blockers.</summary>
public sealed class DarknessWaveAppearance : Component
{
    private const int MAX_BLOCKERS = 2;

    private static readonly int[] Positions = [ShaderProperty.Of("_BoxPos1"), ShaderProperty.Of("_BoxPos2")];
    private static readonly int[] Scales = [ShaderProperty.Of("_BoxScale1"), ShaderProperty.Of("_BoxScale2")];
    private static readonly int Heading = ShaderProperty.Of("_Rotation");

    public Transform? shadow;

    public TInterpolator interpolator = null!;
    public Mesh? lowQualityWave;

    private readonly Transform?[] blockers = new Transform?[MAX_BLOCKERS];
    private readonly List<Material> materials = [];

    /// <summary>Creates a texture with a single row that shows the gradient from left to right.</summary>
    public static Texture2D CreateTexFromGradient(Gradient gradient, int width)
    {
        var strip = new Texture2D(width, 1) { Wrap = TextureWrap.Clamp };
        for (var i = 0; i < width; i++) strip.SetPixel(i, 0, gradient.Evaluate((float)i / width));
        return strip;
    }

    public void Setup(DarknessSpawner.DarknessData data)
    {
        Initialize();
        if (shadow.Exists()) shadow.Position = Transform.Position + Vector3.Down * data.shadowOffset;
        for (var i = 0; i < MAX_BLOCKERS; i++)
        {
            blockers[i] = i < data.blockers.Length ? data.blockers[i].OrNull() : null;
            foreach (var material in materials) material.SetFloat(Scales[i], 1f / MathF.Max(data.ScaleOf(i), 0.01f));
        }

        Transform.LocalScale = new Vector3(data.size.x, 1f, data.size.y);
        Show();
    }

    public void SetT(float t) => interpolator.SetT(t);

    protected override void OnFrame()
    {
        if (materials.Count > 0) Show();
    }

    private void Initialize()
    {
        if (materials.Count > 0) return;
        var renderers = new List<MeshRenderer>();
        Object.GetAllInChildren(renderers);
        foreach (var renderer in renderers)
            if (renderer.Material is { } material) materials.Add(material);
        if (lowQualityWave.Exists() && SaveManager.Configuration.LowQualityDarknessWaves && Get<MeshFilter>() is { } filter)
            filter.SharedMesh = lowQualityWave;
    }

    private void Show()
    {
        var turn = Angles.ToRadians(Transform.EulerAngles.y);
        foreach (var material in materials)
        {
            for (var i = 0; i < MAX_BLOCKERS; i++)
            {
                var place = blockers[i] is { IsDestroyed: false } blocker
                    ? new Vector4(blocker.Position.x, blocker.Position.z, 0f, 1f) : default;
                material.SetVector(Positions[i], place);
            }

            material.SetFloat(Heading, turn);
        }
    }
}
