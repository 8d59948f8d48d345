using Engine;

/// <summary>A figure of light: it keeps its pose, and what it covers is lit in the dark.</summary>
public sealed class LightCaster : Component
{
    /// <summary>Only the cameras of the light's mask see this layer.</summary>
    public const int BACKGROUNDLAYER = 12;

    public SkinnedRenderer skinnedMeshRenderer = null!;
    public MeshFilter meshFilter = null!;

    /// <summary>What one sees of it while nobody draws a mask; without it, the figure itself.</summary>
    public Renderer? plain;

    public void SetHighQuality(bool highQuality)
    {
        plain.OrNull()?.Enabled = !highQuality;
        meshFilter.Object.Layer = highQuality || plain.Exists() ? BACKGROUNDLAYER : Layers.Default;
    }

    protected override void OnStart()
    {
        var size = skinnedMeshRenderer.Transform.WorldScale;
        meshFilter.Transform.LocalScale = new Vector3(1f / size.x, 1f / size.y, 1f / size.z);
        var bakedMesh = new Mesh { Name = Name };
        skinnedMeshRenderer.BakeMesh(bakedMesh);
        bakedMesh.RecalculateNormals();
        meshFilter.SharedMesh = bakedMesh;
        skinnedMeshRenderer.Enabled = false;
        var option = SaveManager.Configuration.HighQualityDarkness;
        option.OnValueChanged += SetHighQuality;
        SetHighQuality(option);
    }

    protected override void OnDestroyed()
    {
        if (SaveManager.HasInstance) SaveManager.Configuration.HighQualityDarkness.OnValueChanged -= SetHighQuality;
    }
}
