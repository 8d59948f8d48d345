/*
 * Picks one of four fixed colours on start and paints four groups of renderers with it. Each group
 * gets its own symbol material, and a group whose material is missing is left as it is.
 */
using Engine;

/// <summary>Applies a catapult's colour to the four symbols on it.</summary>
public sealed class CatapultColor : Component
{
    private static readonly Color[] Known = [new(0.937f, 0.318f, 0.173f), new(0.2f, 0.722f, 0.318f), new(0.8f, 0.498f, 0.114f),
        new(0.122f, 0.514f, 0.537f)];

    public ColorList colors;
    public Material? symbolMat1;
    public Material? symbolMat2;
    public Material? symbolMat3;
    public Material? symbolMat4;
    public Renderer[] symbol1Renderers = [];
    public Renderer[] symbol2Renderers = [];
    public Renderer[] symbol3Renderers = [];
    public Renderer[] symbol4Renderers = [];
    [ReadOnly] public Color color;

    public enum ColorList
    {
        red = 0,
        green = 1,
        orange = 2,
        blue = 3,
    }

    protected override void OnStart()
    {
        // The cast to uint makes a negative value huge, so one comparison covers both ends: -1
        // becomes 4294967295, which is not below 4, and gives the default colour.
        color = (uint)colors < (uint)Known.Length ? Known[(int)colors] : default;
        Paint(symbol1Renderers, symbolMat1);
        Paint(symbol2Renderers, symbolMat2);
        Paint(symbol3Renderers, symbolMat3);
        Paint(symbol4Renderers, symbolMat4);
    }

    private void Paint(Renderer[] signs, Material? material)
    {
        if (!material.Exists()) return;
        foreach (var sign in signs)
        {
            // Assigned before the colour, which is set on the material that the sign has by then.
            sign.SharedMaterial = material;
            sign.Material?.SetColor("_Color2", color);
        }
    }
}
