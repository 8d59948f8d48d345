/*
 * Reads the save format version from a text resource on first use and keeps its store until
 * CleanStart runs the registered callback.
 */
using Engine;
using QuenbyCore.Persistence;

namespace QuenbyCore.ProjectSettings;

/// <summary>The save format version of this build.</summary>
public static class PersistenceSettings
{
    private static ValueStore<int>? persistenceVersion;

    static PersistenceSettings() => CleanStart.Register(static () => persistenceVersion = null);

    /// <summary>
    /// The key is built from the class and field names, so renaming either one changes which
    /// resource is read. Without that resource the version is 0.
    /// </summary>
    public static int PersistenceVersion =>
        persistenceVersion ??= new ValueStore<int>($"{nameof(PersistenceSettings)}.{nameof(persistenceVersion)}",
            ResourcesStorage.GetStorage("Storage"));
}
