using System;
using System.IO;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>The game as the build has made it, in a test's hands.</summary>
internal static class WholeGame
{
    /// <summary>Starts as players do, who may name a level to begin there at once.</summary>
    public static void Launch(string? level = null)
    {
        Find();
        if (level is not null) ((SteppedHost)GameLoop.Host).Arguments = ["vimbrel", level];
        Game.Launch();
    }

    /// <summary>Everything that is always there, and no level.</summary>
    public static void LaunchWithoutLevel(SteppedGame game)
    {
        Find();
        AssetManager.Data.applicationStartTarget = null;
        AssetManager.OnApplicationLaunch();
        while (!AssetManager.IsInitialized) game.StepFrames(1);
    }

    /// <summary>Opens one of its bundles and nothing else.</summary>
    public static Bundle Open(SteppedGame game, string name)
    {
        Find();
        var opening = Open();
        while (!opening.IsCompleted) game.StepFrames(1);
        return opening.GetAwaiter().GetResult();

        async Task<Bundle> Open() =>
            await PackagedData.OpenBundle($"AssetBundles/{name}")
                ?? throw new InvalidOperationException($"The built game has no bundle {name}.");
    }

    private static void Find() => PackagedData.Initialize(Path.Combine(AppContext.BaseDirectory, "Game"));
}
