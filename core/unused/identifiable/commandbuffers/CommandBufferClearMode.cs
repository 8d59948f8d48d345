namespace QuenbyCore.Rendering;

/// <summary>The buffers that are cleared: bit 0 for depth, bit 1 for colour.</summary>
public enum CommandBufferClearMode
{
    None = 0,
    Depth = 1,
    Color = 2,
    DepthAndColor = 3,
}
