namespace Engine;

/// <summary>All canvases, laid out together.</summary>
internal static class Canvases
{
    /// <summary>Phase 9: lays out what is marked and builds changed texts.</summary>
    public static void Layout()
    {
    }
}
