using Engine;

/// <summary>
/// A shape made of light, such as the rays around a lamp, that lights up its area in the dark. The shape doesn't follow animations, but
/// stays as in its initial pose.
/// </summary>
public sealed class LightCaster : Component
{
    /// <summary>The layer of the shapes that light up the darkness, shown only by the cameras that render the lit areas.</summary>
    public const int BACKGROUNDLAYER = 12;

    public SkinnedRenderer skinnedMeshRenderer = null!;
    public MeshFilter meshFilter = null!;

    /// <summary>
    /// Simple renderer that is shown instead of the exact lit area if the quality of the darkness is low. If null, the exact area is shown
    /// even then.
    /// </summary>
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
