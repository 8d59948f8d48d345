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

/// <summary>What the program runs before its first scene, and what it knows of its own build.</summary>
internal static class StartUp
{
    /// <summary>The card with the maker's name; the build's record says for how many seconds it stays.</summary>
    internal const string SplashCard = "SplashCard";

    /// <summary>The steps in order. The reader of packaged files comes before everything that opens a bundle.</summary>
    public static AssetInitializerLoadOrder Steps()
    {
        var order = new AssetInitializerLoadOrder();
        order.Initializers.Add(new SerializedAssetInitializer(typeof(PackagedDataHandlerSupplier), true));
        order.Initializers.Add(new SerializedAssetInitializer(typeof(AndroidFileSystemInitializer), true));
        order.Initializers.Add(new SerializedAssetInitializer(typeof(VimbrelManagerInitializer), true));
        // Builds for phones switch it on.
        order.Initializers.Add(new SerializedAssetInitializer(typeof(MobileInitializer), false));
        return order;
    }

    /// <summary>Name, platform and version, a line each.</summary>
    public static string VersionText => $"Vimbrel\nDesktop\n{Assembly.GetExecutingAssembly().GetName().Version!.ToString(3)}\n";

    public static Version BuildRecord(int persistenceVersion)
    {
        var record = DataAsset.Create<Version>();
        var notes = new Metadata();
        // Players find no developers' codes by chance; "./play cheats" brings them back.
        notes.Lookup["cheats"] = MetadataBase.Data.Of(false);
        notes.Lookup[SplashCard] = MetadataBase.Data.Of(0.7f);
        // The maker's news. Who runs a content server writes its address here; "./play -news ADDRESS" asks one for a while.
        notes.Lookup["QuenbyLauncher"] = MetadataBase.Data.Of(true);
        notes.Lookup[VimbrelLauncherBridge.ServerKey] = MetadataBase.Data.Of("");
        // By this the server knows the game.
        notes.Lookup["vimbrel"] = MetadataBase.Data.Of(true);
        var version = Assembly.GetExecutingAssembly().GetName().Version!;
        record.SetVersion(
            "Vimbrel", "Quenby", "Desktop", "", "1.0", $"{version.Major}.{version.Minor}.{version.Build}", $"{persistenceVersion}",
            new RepositoryRevision("Vimbrel", "", RevisionOf(Assembly.GetExecutingAssembly()), null), null, DateTime.UtcNow, "workshop",
                notes);
        return record;
    }

    /// <summary>The compiler appends the commit to a module's version; nothing where the code lies in no repository.</summary>
    private static Revision? RevisionOf(Assembly module)
    {
        var version = module.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";
        return version.Split('+') is [_, { Length: > 7 } commit] ? new Revision(commit, "", commit[..7], default, "", "") : null;
    }
}
