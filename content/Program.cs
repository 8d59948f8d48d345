using System;
using System.IO;
using Engine;
using Vimbrel.Content;

// Builds the content: the output folder, then the file that keeps the numbers of saved things.
if (args is not [var folder, var identifiers])
{
    Console.Error.WriteLine("Usage: Vimbrel.Content <output folder> <identifier file>");
    return 2;
}

using var host = new SteppedHost();
GameLoop.Begin(host);
try
{
    Recordings.Open();
    var workshop = new Workshop(identifiers);
    Game.Build(workshop);
    workshop.Write(folder, Game.FirstLevel);
    return 0;
}
catch (Exception error) when (error is InvalidDataException or FormatException)
{
    // In the form in which the build shows it among its own errors.
    foreach (var line in error.Message.Split('\n', StringSplitOptions.RemoveEmptyEntries)) Console.Error.WriteLine($"content : error VC0001: {line.Trim()}");
    return 1;
}
