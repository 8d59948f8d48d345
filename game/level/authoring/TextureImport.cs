using Engine;

/// <summary>Tells the workshop what the next picture is for. The game itself never asks.</summary>
public static class TextureImport
{
    static TextureImport() => CleanStart.Register(static () => NextAsset = TextureAsset.None);

    public enum TextureAsset
    {
        None = 0,

        /// <summary>Cut card in a room, seen from near and far.</summary>
        TwoAndAHalfDimension = 1,

        /// <summary>A sheet with many pictures.</summary>
        Atlas = 2,
    }

    public static TextureAsset NextAsset { get; set; }
}
