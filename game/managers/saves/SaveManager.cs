using Engine;

/// <summary>Holds what the player keeps: options, and the progress of his games.</summary>
public sealed partial class SaveManager : Component
{
    private static VimbrelConfiguration? configuration;

    static SaveManager() => CleanStart.Register(static () => configuration = null);

    /// <summary>The options, read from their storages when first asked for.</summary>
    public static VimbrelConfiguration Configuration => configuration ??= new VimbrelConfiguration();
}
