namespace DefaultNamespace;

/// <summary>Marks the game's code in a profile. Empty, because there is no profiler yet.</summary>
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
