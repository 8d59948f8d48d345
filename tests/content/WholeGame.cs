using System;
using System.IO;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>Starts the built game in tests.</summary>
internal static class WholeGame
{
    /// <summary>Starts the game as players do, optionally in a given level.</summary>
    public static void Launch(string? level = null)
    {
        Find();
        if (level is not null) ((SteppedHost)GameLoop.Host).Arguments = ["vimbrel", level];
        Game.Launch();
    }

    /// <summary>Starts the game with everything that always exists, but without a level.</summary>
    public static void LaunchWithoutLevel(SteppedGame game)
    {
        Find();
        AssetManager.Data.applicationStartTarget = null;
        AssetManager.OnApplicationLaunch();
        while (!AssetManager.IsInitialized) game.StepFrames(1);
    }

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
