/*
 * Draws the glow by passing the shader sheet and the current settings to GlowPyramid.
 */
using Engine;

public sealed class VimbrelPostGlowRenderer : PostRenderer<VimbrelPostGlow>
{
    protected override void Render(PostContext context) => GlowPyramid.Draw(
        context, context.Sheet("Hidden/VimbrelPostGlow"), Settings.intensity, Settings.clamp, Settings.diffusion, Settings.anamorphicRatio,
        Settings.color, Settings.fastMode);
}
