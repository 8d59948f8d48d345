using System;
using System.IO;
using Engine;
using Vimbrel.App;

if (!Directory.Exists(PackagedData.DefaultFolder))
{
    Console.Error.WriteLine(
        $"The game's levels and sounds are missing: they should lie in {PackagedData.DefaultFolder}. Please install the game again.");
    return 1;
}

if (CommandLine.Answer(args) is { } result) return result;

WindowedHost host;
try
{
    host = new WindowedHost("Vimbrel", new Vector2Int(1280, 720));
}
catch (InvalidOperationException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}

using (host)
{
    Layers.Use(GameLayers.Table);
    GameLoop.Begin(host);
    Vimbrel.Content.Game.ShowFoyer();
    Vimbrel.Content.Game.Launch();
    host.Run();
}

return 0;
