using System;
using Engine;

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
    Vimbrel.Content.Game.ShowFoyer();
    Vimbrel.Content.Game.Launch();
    host.Run();
}

return 0;
