using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Hands the world's sky, mist and washes to everything that is painted, as long as its level is open.</summary>
public sealed class PaintedSky : Component
{
    public Texture2D? backdrop;
    public float mistStart = 40f;
    public float mistEnd = 64f;
    public float mist = 0.7f;

    /// <summary>How the sheet lies on the screen: scale, then offset. The horizon is far up when one looks down on a level.</summary>
    public Vector4 hanging = new(1f, 3.4f, 0f, -2.5f);
    public Color light;
    public Color middle;
    public Color shade;
    public Color sky = Color.White;

    /// <summary>What glows goes from the first through the second into the third, from hot to cold.</summary>
    public Color[] glow = [];

    /// <summary>Shadows of clouds that pass over everything: their colour, and how dense they are.</summary>
    public Color clouds;
    public Texture2D? cloudShapes;

    /// <summary>Hangs up the backdrop: a sheet behind everything, in the same colours into which far things dissolve.</summary>
    public static PaintedSky Hang(Palette palette)
    {
        var sky = new SceneObject("Sky").Add<PaintedSky>();
        (sky.light, sky.middle, sky.shade) = (palette.LightWash, palette.MiddleWash, palette.ShadeWash);
        sky.sky = palette.SkyWash;
        sky.glow = [Color.Lerp(palette.Window, Color.White, 0.35f), palette.Lamp, palette.Cloth];
        sky.backdrop = Paint(palette.Sky);
        sky.clouds = palette.CloudShade;
        if (sky.clouds.a > 0f) sky.cloudShapes = CutClouds();
        return sky;
    }

    protected override void OnEnabled()
    {
        ShaderGlobals.SetTexture("_BGTEX", backdrop);
        ShaderGlobals.SetVector("_BGSCALEOFFSET", hanging);
        ShaderGlobals.SetFloat("_FOGAMOUNT", mist);
        ShaderGlobals.SetColor("_WASHLIGHT", light);
        ShaderGlobals.SetColor("_WASHMIDDLE", middle);
        ShaderGlobals.SetColor("_WASHSHADE", shade);
        ShaderGlobals.SetColor("_SKYWASH", sky);
        ShaderGlobals.SetColor("_GLOWSTARTCOLOR", glow[0]);
        ShaderGlobals.SetColor("_GLOWMIDDLECOLOR", glow[1]);
        ShaderGlobals.SetColor("_GLOWENDCOLOR", glow[2]);
        ShaderGlobals.SetFloat("_DOCLOUDS", clouds.a > 0f ? 1f : 0f);
        ShaderGlobals.SetTexture("_CLOUDTEXTURE", cloudShapes);
        ShaderGlobals.SetColor("_CLOUDCOLOR", clouds);
        ShaderGlobals.SetVector("_CLOUDDIRECTION", new Vector4(-0.012f, 0f, 0.004f, 0f));
        (ShaderGlobals.Fog, ShaderGlobals.FogStart, ShaderGlobals.FogEnd) = (true, mistStart, mistEnd);
    }

    /// <summary>Broad strokes, each a little uneven, from the lower edge to the upper one.</summary>
    private static Texture2D Paint(Color[] strokes)
    {
        const int width = 128, height = 128;
        var texture = new Texture2D(width, height) { Name = "Backdrop", Wrap = TextureWrap.Clamp };
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                var wave = MathF.Sin(x * 0.07f) * 0.03f + MathF.Sin(x * 0.19f + y * 0.05f) * 0.012f;
                var at = Math.Clamp(y / (height - 1f) + wave, 0f, 1f) * (strokes.Length - 1);
                var stroke = Math.Min((int)at, strokes.Length - 2);
                var within = at - stroke;
                texture.SetPixel(x, y,
                    Color.Lerp(strokes[stroke], strokes[stroke + 1], within * within * (3f - 2f * within) * 0.6f + within * 0.4f));
            }
        }

        return texture;
    }

    /// <summary>Round shapes with soft rims that fit together on all sides.</summary>
    private static Texture2D CutClouds()
    {
        const int size = 128;
        var texture = new Texture2D(size, size) { Name = "Cloud shadows" };
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                float u = x * MathF.Tau / size, v = y * MathF.Tau / size;
                var hills = MathF.Sin(u + 1.1f * MathF.Sin(v)) + MathF.Sin(v + 0.9f * MathF.Sin(2f * u)) +
                    0.45f * MathF.Sin(3f * u + 2f * v) + 0.3f * MathF.Sin(4f * v - 3f * u);
                var cover = Math.Clamp((hills - 0.8f) / 0.5f, 0f, 1f);
                texture.SetPixel(x, y, new Color(1f, 1f, 1f, cover * cover * (3f - 2f * cover)));
            }
        }

        return texture;
    }
}
