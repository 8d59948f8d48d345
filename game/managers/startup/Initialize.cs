using Engine;
using Version = QuenbyCore.Versioning.Version;

/// <summary>Creates the managers that the first scenes need, and logs the version of the build.</summary>
public sealed class Initialize : Component
{
    protected override void OnCreated()
    {
        WarmUp();
        EngineLog.Info("Starting Vimbrel...");
        EngineLog.Info($"REVISION: {Version.RepositoryRevision?.Revision?.ShortIdentifier}");
        EngineLog.Info($"VERSION: {Version.VersionName}");
        EngineLog.Info($"DEFINES: {Version.ScriptingDefineSymbols}");
    }

    private static void WarmUp()
    {
        SceneManager.EnsureExistence();
        ScreenFadeManager.EnsureExistence();
        PersistentUIManager.EnsureExistence();
    }
}
