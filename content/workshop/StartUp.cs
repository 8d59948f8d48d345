using System;
using System.Reflection;
using Engine;
using Managers;
using QuenbyCore.Assets;
using QuenbyCore.Platforms.Android;
using QuenbyCore.Persistence;
using QuenbyCore.Versioning;
using Version = QuenbyCore.Versioning.Version;

namespace Vimbrel.Content;

/// <summary>Defines the steps that run before the first scene, and the program's information about its own build.</summary>
internal static class StartUp
{
    /// <summary>
    /// Key in the build's metadata for the number of seconds for which the splash screen with the maker's name stays visible.
    /// </summary>
    internal const string SplashCard = "SplashCard";

    /// <summary>Returns the steps in order. The handler for packaged files must come before all steps that open a bundle.</summary>
    public static AssetInitializerLoadOrder Steps()
    {
        var order = new AssetInitializerLoadOrder();
        order.Initializers.Add(new SerializedAssetInitializer(typeof(PackagedDataHandlerSupplier), true));
        order.Initializers.Add(new SerializedAssetInitializer(typeof(AndroidFileSystemInitializer), true));
        order.Initializers.Add(new SerializedAssetInitializer(typeof(VimbrelManagerInitializer), true));
        // This step is only enabled in builds for phones.
        order.Initializers.Add(new SerializedAssetInitializer(typeof(MobileInitializer), false));
        return order;
    }

    /// <summary>Name, platform and version of the game, each on its own line.</summary>
    public static string VersionText => $"Vimbrel\nDesktop\n{Assembly.GetExecutingAssembly().GetName().Version!.ToString(3)}\n";

    public static Version BuildRecord(int persistenceVersion)
    {
        var record = DataAsset.Create<Version>();
        var notes = new Metadata();
        // Cheats are disabled, so that players don't trigger them by accident. "./play cheats" enables them.
        notes.Lookup["cheats"] = MetadataBase.Data.Of(false);
        notes.Lookup[SplashCard] = MetadataBase.Data.Of(0.7f);
        // Enables the launcher with the maker's news. To use a content server, set its address here; "./play -news ADDRESS" uses a server
        // for one session.
        notes.Lookup["QuenbyLauncher"] = MetadataBase.Data.Of(true);
        notes.Lookup[VimbrelLauncherBridge.ServerKey] = MetadataBase.Data.Of("");
        // The server identifies the game by this key.
        notes.Lookup["vimbrel"] = MetadataBase.Data.Of(true);
        var version = Assembly.GetExecutingAssembly().GetName().Version!;
        record.SetVersion(
            "Vimbrel", "Quenby", "Desktop", "", "1.0", $"{version.Major}.{version.Minor}.{version.Build}", $"{persistenceVersion}",
            new RepositoryRevision("Vimbrel", "", RevisionOf(Assembly.GetExecutingAssembly()), null), null, DateTime.UtcNow, "workshop",
                notes);
        return record;
    }

    /// <summary>
    /// Returns the commit that the compiler has appended to the module's version; null if the code wasn't built in a repository.
    /// </summary>
    private static Revision? RevisionOf(Assembly module)
    {
        var version = module.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";
        return version.Split('+') is [_, { Length: > 7 } commit] ? new Revision(commit, "", commit[..7], default, "", "") : null;
    }
}
