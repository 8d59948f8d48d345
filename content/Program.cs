using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using Engine;
using Vimbrel.Content;

// Builds the content. Arguments: the output folder, and the folder that stores the identifiers of saved objects. If the first argument is
// "news", writes the files of a content server to the second one instead.
if (args is not [var folder, var identifiers])
{
    Console.Error.WriteLine("""
        Usage:
          Vimbrel.Content OUTPUT IDENTIFIERS   builds the content into the folder OUTPUT; IDENTIFIERS stores the numbers of saved objects
          Vimbrel.Content news OUTPUT          writes the files of a news server into the folder OUTPUT
        """);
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
    // Errors are written as "location: error code: message", because the build only lists errors in this format.
    var place = PlaceOf(error.GetBaseException());
    foreach (var line in error.Message.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        Console.Error.WriteLine($"{place}: error VC0001: {line.Trim()}");
    return 1;
}

// Returns the code location of an error: the line in a level's code that caused the error, or else the line that threw the exception. The
// latter is omitted for errors reported by the workshop, whose messages already contain their location.
static string PlaceOf(Exception error)
{
    var frames = new StackTrace(error, fNeedFileInfo: true).GetFrames().Where(static frame => frame.GetFileName() is not null).ToArray();
    var place = frames.FirstOrDefault(static frame =>
        frame.GetFileName()!.Contains(Path.Combine("content", "worlds"), StringComparison.Ordinal));
    if (error is not (InvalidDataException or FormatException)) place ??= frames.FirstOrDefault();
    return place is null ? "content" : $"{place.GetFileName()}({place.GetFileLineNumber()})";
}
