using Engine;

/// <summary>Tells the tools that build the levels how the next texture will be used. The running game doesn't use this class.</summary>
public static class TextureImport
{
    static TextureImport() => CleanStart.Register(static () => NextAsset = TextureAsset.None);

    public enum TextureAsset
    {
        None = 0,

        /// <summary>A paper cut-out in a room, visible from near and far.</summary>
        TwoAndAHalfDimension = 1,

        /// <summary>A texture that contains many images.</summary>
        Atlas = 2,
    }

    public static TextureAsset NextAsset { get; set; }
}
