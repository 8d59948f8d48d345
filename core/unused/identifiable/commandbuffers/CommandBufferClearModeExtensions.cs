/*
 * Tests single bits of the mode, so DepthAndColor (3) satisfies both checks.
 */
namespace QuenbyCore.Rendering;

public static class CommandBufferClearModeExtensions
{
    public static bool ClearsDepth(this CommandBufferClearMode mode) => ((int)mode & 1) != 0;
    public static bool ClearsColor(this CommandBufferClearMode mode) => ((int)mode & 2) != 0;
}
