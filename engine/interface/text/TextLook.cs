/*
 * Converts a material's outline and shadow lengths from fractions of the font size to canvas
 * units, for both the line layout and the mesh.
 */
namespace Engine;

/// <summary>The outline and shadow that a text's material defines, in units of the canvas.</summary>
internal readonly struct TextLook
{
    private static readonly ShaderProperty OutlineWidthId = "_OutlineWidth";
    private static readonly ShaderProperty OutlineColorId = "_OutlineColor";
    private static readonly ShaderProperty ShadowOffsetId = "_ShadowOffset";
    private static readonly ShaderProperty ShadowColorId = "_ShadowColor";
    private static readonly ShaderProperty ShadowSoftnessId = "_ShadowSoftness";

    public readonly float OutlineWidth;
    public readonly Color OutlineColor;
    public readonly Vector2 ShadowOffset;
    public readonly Color ShadowColor;
    public readonly float ShadowSoftness;

    public TextLook(Material? material, float fontSize)
    {
        // Without a material, all fields stay zero, so the mesh gets neither outline nor shadow
        // quads.
        if (material is null) return;
        // For example, a width of 0.05 at font size 36 gives 1.8 units.
        OutlineWidth = material.GetFloat(OutlineWidthId) * fontSize;
        OutlineColor = material.GetColor(OutlineColorId);
        var offset = material.GetVector(ShadowOffsetId);
        ShadowOffset = new Vector2(offset.x, offset.y) * fontSize;
        ShadowColor = material.GetColor(ShadowColorId);
        ShadowSoftness = material.GetFloat(ShadowSoftnessId) * fontSize;
    }

    /// <summary>
    /// Only the opacity decides: a shadow with zero offset and softness still adds its quads.
    /// </summary>
    public bool HasShadow => ShadowColor.a > 0f;
}
