/*
 * Copies the effect's intensity and its stencil value and mask into the shader's property sheet,
 * then draws the image with it.
 */
using Engine;

public sealed class VimbrelPostGreyscaleRenderer : PostRenderer<VimbrelPostGreyscale>
{
    protected override void Render(PostContext context)
    {
        var sheet = context.Sheet("Hidden/VimbrelPostGreyscale");
        sheet.SetFloat("_GreyScaleIntensity", Settings.greyScaleIntensity);
        sheet.SetInt("_Stencil", Settings.stencil);
        sheet.SetInt("_StencilMask", Settings.stencilMask);
        context.Draw(sheet);
    }
}
