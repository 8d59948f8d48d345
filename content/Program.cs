using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using Engine;
using Vimbrel.Content;

// Builds the content: the output folder, then the folder that keeps the numbers of saved things. With "news" and a folder it writes
// a content server's files there instead.
if (args is not [var folder, var identifiers])
{
    Console.Error.WriteLine("Usage: Vimbrel.Content <output folder> <identifier folder>\n       Vimbrel.Content news <folder>");
    return 2;
}

Layers.Use(GameLayers.Table);
using var host = new SteppedHost();
GameLoop.Begin(host);
if (folder == "news")
{
    NewsStand.Write(identifiers);
    return 0;
}

try
{
    var workshop = new Workshop(identifiers);
    Game.Build(workshop);
    workshop.Write(folder, Game.FirstScene);
    return 0;
}
catch (Exception error)
{
    // In the form in which the build shows it among its own errors.
    var place = PlaceOf(error.GetBaseException());
    foreach (var line in error.Message.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        Console.Error.WriteLine($"{place}: error VC0001: {line.Trim()}");
    return 1;
}

// The line of a level that led to the error, else the one where it arose; what the workshop refuses says its place itself.
static string PlaceOf(Exception error)
{
    var frames = new StackTrace(error, fNeedFileInfo: true).GetFrames().Where(static frame => frame.GetFileName() is not null).ToArray();
    var place = frames.FirstOrDefault(static frame =>
        frame.GetFileName()!.Contains(Path.Combine("content", "worlds"), StringComparison.Ordinal));
    if (error is not (InvalidDataException or FormatException)) place ??= frames.FirstOrDefault();
    return place is null ? "content" : $"{place.GetFileName()}({place.GetFileLineNumber()})";
}
