/*
 * Hands the lookup texture to the shader and draws the image with it, or does nothing without a
 * texture.
 */
using Engine;

public sealed class VimbrelPostLUTRenderer : PostRenderer<VimbrelPostLUT>
{
    protected override void Render(PostContext context)
    {
        if (Settings.lookupTexture.value is not { } texture) return;
        var sheet = context.Sheet("Hidden/VimbrelPostLUT");
        sheet.SetTexture("_ClutTex", texture);
        context.Draw(sheet);
    }
}
