using System;
using Engine;
using QuenbyCore.Rendering;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// Controls how strongly a lens effect blurs the areas away from its centre. The effect reads a small copy of the image, which this
/// component renders.
/// </summary>
internal sealed class Softness : Interpolatee
{
    private const int Smaller = 4;

    private static readonly ShaderProperty Strength = "_Strength", Picture = "_SOFTPICTURE";

    public ShaderImageEffect lens = null!;
    public ShaderRenderToTextureCommandBuffer copy = null!;

    protected override void Apply(float value) => lens.SetFloat(Strength.Id, value);

    protected override void OnStart()
    {
        ScreenManager.OnScreenSizeChanged += Fit;
        Fit(Display.Width, Display.Height);
    }

    protected override void OnDestroyed()
    {
        ScreenManager.OnScreenSizeChanged -= Fit;
        ShaderGlobals.SetTexture(Picture, null);
        copy.renderTexture?.Destroy();
    }

    private void Fit(int width, int height)
    {
        copy.renderTexture?.Destroy();
        copy.renderTexture = new RenderTexture(Math.Max(1, width / Smaller), Math.Max(1, height / Smaller), 0, TextureFormat.RgbaHalf);
        ShaderGlobals.SetTexture(Picture, copy.renderTexture);
        copy.SetCommandBufferDirty();
        // Restarts the lens effect, so that it runs after the image that it reads has been copied.
        lens.SetRunning(true);
    }
}
