using System;
using System.IO;
using Engine;
using Vimbrel.App;

const string Title = "Vimbrel";
// Without a terminal, for example after a double-click, messages go to a log file.
var hasTerminal = !OperatingSystem.IsWindows() && !Console.IsErrorRedirected;
if (!hasTerminal) LogFile.Open(WindowedHost.FolderOf(Title));

if (!Directory.Exists(PackagedData.DefaultFolder))
    return Refuse($"The folder with the game's data is missing: {PackagedData.DefaultFolder}. "
        + "Please install the game again.");

if (InstalledFiles.FindDamaged() is { } file)
    return Refuse($"A file of the game is missing or damaged: {file}. Please install the game again.");

if (CommandLine.Answer(args) is { } result) return result;

WindowedHost host;
try
{
    host = new WindowedHost(Title, new Vector2Int(1280, 720));
}
catch (InvalidOperationException error)
{
    return Refuse(error.Message);
}
catch (Exception error) when (error is DllNotFoundException or TypeInitializationException { InnerException: DllNotFoundException })
{
    return Refuse(
        "A library that the game needs can't be loaded. On Linux, the game needs glibc 2.34 or later.\n\n"
        + error.GetBaseException().Message);
}

using (host)
{
    try
    {
        // On Windows, the window already has the icon of the executable.
        if (!OperatingSystem.IsWindows()) host.SetIcon(typeof(Program).Assembly.GetManifestResourceStream("icon.ico")!);
        Layers.Use(GameLayers.Table);
        GameLoop.Begin(host);
        Vimbrel.Content.Game.ShowFoyer();
        Vimbrel.Content.Game.Launch();
        host.Run();
    }
    catch (Exception error) when (!hasTerminal)
    {
        EngineLog.Exception(error);
        Refuse("The game has stopped because of an error. Your saved games are kept. The log file is in this folder: "
            + $"{host.DataFolder}\n\n{error.Message}");
        throw;
    }
}

return Application.LastWord is { } word ? Refuse(word) : 0;

int Refuse(string sentence)
{
    EngineLog.Error(sentence);
    if (!hasTerminal) MessageBox.Show(Title, sentence);
    return 1;
}
