namespace DefaultNamespace;

/// <summary>The game's own mark in a profile. Nothing takes profiles yet, so beginning and ending do nothing.</summary>
public class Profiling
{
    public static readonly string Marker = "Vimbrel";

    public static void Begin()
    {
    }

    public static void End()
    {
    }
}
