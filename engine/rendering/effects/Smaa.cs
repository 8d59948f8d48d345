namespace Engine;

/// <summary>Smooths edges by their shapes.</summary>
internal static class Smaa
{
    public static void Draw(PostContext context)
    {
    }
}
