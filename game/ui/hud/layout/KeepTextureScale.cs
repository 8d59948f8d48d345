using Engine;

/// <summary>Keeps the pattern of an image at the same size when the image grows.</summary>
public sealed class KeepTextureScale : Component
{
    private static readonly int ScaleRatio = NameHash.Of("_ScaleRatio");

    public Image img = null!;
    public RectTransform? topMask;
    public Vector3 topMaskOffset;
    public float scale = 0.01f;

    private Vector4 shown;

    protected override void OnStart()
    {
        img ??= Get<Image>()!;
        if (!img.Exists() || img.Material is not { } material)
        {
            Object.SetActive(false);
            return;
        }

        // The scale is stored in the material, so the image needs a copy of its own.
        img.Material = material.Copy();
    }

    protected override void OnFrame()
    {
        var size = img.Area.Rect.Size;
        var above = topMask.Exists() ? scale * (topMaskOffset.y + img.Transform.InverseTransformPoint(topMask.Position).y) : 0f;
        var ratio = new Vector4(size.x * scale, size.y * scale, 0f, above);
        if (ratio == shown) return;
        shown = ratio;
        img.Material!.SetVector(ScaleRatio, ratio);
    }
}
