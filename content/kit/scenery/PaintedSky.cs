using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Passes the tints of a room's light and sky to all shaders while the room is active.</summary>
public sealed class PaintedSky : Component
{
    public Color light;
    public Color middle;
    public Color shade;
    public Color above = Color.White;

    /// <summary>Creates the sky behind the room. Distant objects fade into its colours.</summary>
    public static PaintedSky Hang(Palette palette)
    {
        var sky = new SceneObject("Sky").Add<PaintedSky>();
        sky.light = palette.LightWash;
        sky.middle = palette.MiddleWash;
        sky.shade = palette.ShadeWash;
        sky.above = palette.SkyWash;
        var look = sky.Object.Add<SetGlobalShaderVariables>();
        // The component selects a style from its list by the world. The list contains only the style of this room, at the position of the
        // first world, so the first world is set in all rooms.
        look.world = World.ZevezozIziva;
        look.globalShaderVariablesCollection = [LookOf(palette)];
        return sky;
    }

    protected override void OnEnabled()
    {
        ShaderGlobals.SetColor("_WASHLIGHT", light);
        ShaderGlobals.SetColor("_WASHMIDDLE", middle);
        ShaderGlobals.SetColor("_WASHSHADE", shade);
        ShaderGlobals.SetColor("_SKYWASH", above);
    }

    private static GlobalShaderVariables LookOf(Palette palette) => new()
    {
        name = "Painted", bgTexture = Paint(palette.Sky),
        // The horizon is near the top of the image, because the camera looks down.
        bgScaleOffset = new Vector4(1f, 3.4f, 0f, -2.5f),
        fogStart = 40f, fogEnd = 64f, fogAmount = 0.7f,
        // Glowing surfaces fade from hot to cold colours.
        glowStartColor = Color.Lerp(palette.Window, Color.White, 0.35f), glowMiddleColor = palette.Lamp, glowEndColor = palette.Cloth,
        cloudShadows = palette.CloudShade.a > 0f, cloudShadowColor = palette.CloudShade,
        cloudShadowTexture = palette.CloudShade.a > 0f ? CutClouds() : null,
        cloudDirection = new Vector4(-0.012f, 0f, 0.004f, 0f),
    };

    /// <summary>Paints the sky in broad, slightly uneven strokes, from the lower edge to the upper edge.</summary>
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

    /// <summary>Creates a seamless texture of cloud shadows with soft edges.</summary>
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
