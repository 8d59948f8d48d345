using Engine;

/// <summary>Stands between two levels with its map.</summary>
public sealed class LoadScreen : Component
{
    private static LoadScreen? instance;

    static LoadScreen() => CleanStart.Register(static () => instance = null);

    public static bool HasInstance => instance.Exists();
    public static bool IsLoaded => HasInstance;
}
