namespace QuenbyCore.Rendering;

/// <summary>What a clear wipes: bit 0 depth, bit 1 colour.</summary>
public enum CommandBufferClearMode
{
    None = 0,
    Depth = 1,
    Color = 2,
    DepthAndColor = 3,
}
