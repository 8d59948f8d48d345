using System;
using Engine;
using QuenbyCore.Assets;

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
    GameLoop.Begin(host);
    AssetManager.OnApplicationLaunch();
    host.Run();
}

return 0;
