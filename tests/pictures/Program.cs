/*
 * Steps the built game in fixed frames of a sixtieth of a second, as fast as the machine allows,
 * and saves an image at each requested moment. The options are read first, then the driver, window
 * and game are set up, the level is launched, the moments are reached in ascending order, and the
 * commands of --play run last. All phases share the window's shutter, which decides whether a
 * frame is drawn, and the list of frame times, from which the closing statistics are made. The
 * exit code combines the game's log with the success of the commands.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.Linq;
using System.Threading;
using Engine;
using Vimbrel.Tests.Kit;

const string Help = """
    Runs the built game without a display, and writes images of its window into "pictures/".

      dotnet run --project tests/pictures -c Release -- [LEVEL] [SECONDS ...] [OPTIONS]

    SECONDS are the times at which images are written; the default is 1.

    Level
      W01_L02              starts in this level; without a level, the game starts as it does for players
      --now                builds the level from the current code; with -p:SkipContent=true before the "--", nothing else is built
      --news               starts with the news screen and a local content server

    Image
      --plan               shows the whole level with its navmesh, the names of its machines and their wires
      --photo              hides the user interface
      --screen 2400x1080   sets the size of the window
      --notch 110          sets the width of a notch on the left side of the screen
      --quick              uses the antialiasing of slow computers
      --still              the same, and caches static scenery as on slow computers

    Input
      --play "go 8 5; strike 3; picture hit"
                           plays with these commands after the last image; all commands are listed below
      --play -             reads the commands from standard input, line by line

    Measurements
      --lasting 1          renders all frames for this many seconds before each image, and while playing
      --timings            renders nothing, and prints the time that the game itself needs for a frame

    Other images
      --icon app/icon.ico  only writes the icon of the program

    The exit code is 1 if the game has logged a warning or an error, or if a command of --play can't be carried out.
    """ + "\n\n" + PlayedLine.Commands;

if (args.Contains("--help"))
{
    Console.WriteLine(Help);
    return 0;
}

if (Take("--icon") is { } icon)
{
    Vimbrel.Content.ProgramIcon.Save(icon);
    return 0;
}

var timingsOnly = args.Contains("--timings");
var lasting = double.Parse(Take("--lasting") ?? "0", CultureInfo.InvariantCulture);
var play = Take("--play");
var screen = (Take("--screen") ?? "1280x720").Split('x').Select(static side => int.Parse(side, CultureInfo.InvariantCulture)).ToArray();
var notch = int.Parse(Take("--notch") ?? "0", CultureInfo.InvariantCulture);
var showsPlan = args.Contains("--plan");
var isPhoto = args.Contains("--photo");
// Relies on the calls of Take above having removed option values from the arguments; otherwise the
// 1 of "--lasting 1" would count as a moment. Sorting is needed because the clock below only runs
// forward.
var moments = args.Where(static word => char.IsDigit(word[0])).Select(static word => double.Parse(word, CultureInfo.InvariantCulture))
    .Order().ToList();
if (moments.Count == 0) moments.Add(1.0);

// Has to come before the window is created, since SDL chooses its drivers when it starts up.
UseSoftwareDriver();
var window = new ShutteredWindow(new SdlWindow("Vimbrel", new Vector2Int(screen[0], screen[1]))) { Notch = notch };
using var game = new SteppedGame(window);
Display.KeepsStillScenery = args.Contains("--still");
Display.SmoothsQuickly = Display.KeepsStillScenery || args.Contains("--quick");
using var server = args.Contains("--news") ? new ContentServer(Vimbrel.Content.NewsStand.Make()) : null;
game.Host.Arguments = server is null ? ["vimbrel", .. args] : ["vimbrel", .. args, "-news", server.Address];
var level = args.FirstOrDefault(static word => word.StartsWith('W'));
// Also applies with --now: the level must already be known to the built game. Exit code 2 sets
// this case apart from the 1 of a failed run.
if (level is not null && Vimbrel.Content.Game.FindLevel(level) is null)
{
    Console.WriteLine($"The built game has no level {level}. A new level has to be built once, without -p:SkipContent=true.");
    return 2;
}

if (args.Contains("--now") && level is not null)
{
    // MakeNow runs once, at the first request for the level; the action it returns runs again at
    // each request.
    var make = new Lazy<Action>(() => Vimbrel.Content.Game.MakeNow(level));
    game.Offer(level.ToUpperInvariant(), () =>
    {
        make.Value();
        Numbering.Number();
    });
}

Vimbrel.Content.Game.Launch();

var isPlayed = true;
var frames = new List<double>();
var second = 0.0;
foreach (var moment in moments)
{
    while (second < moment)
    {
        // The clock advances before the test, so the last frame before an image has reached the
        // moment and is drawn even when lasting is 0. With moment 3 and lasting 1, drawing starts
        // at about second 2.
        second += 1.0 / 60.0;
        // Frames between the requested times aren't drawn, because the software driver is slow.
        var isSeen = timingsOnly || second >= moment - lasting;
        window.IsShut = !isSeen;
        if (showsPlan && second >= moment) DrawPlan();
        // The server responds in real time, but the game runs much faster here.
        if (server is not null) Thread.Sleep(4);
        Frame(1.0 / 60.0);
    }

    // The name holds the moment rounded to a tenth: 1 gives "game-01" and 2.5 gives "game-02.5".
    if (!timingsOnly) Console.WriteLine(Look().Save(string.Create(CultureInfo.InvariantCulture, $"game-{moment:00.#}")));
}

if (play is not null)
{
    window.IsShut = lasting == 0.0;
    // Drops the times from before, so that the statistics cover only the playing.
    if (lasting > 0.0) frames.Clear();
    var player = new PlayedLine(game, name =>
    {
        // The shutter may be closed while playing, so one extra frame is drawn for the picture. It
        // bypasses Frame and isn't measured.
        window.IsShut = false;
        game.StepFrames(1);
        Console.WriteLine(Look().Save(name));
        window.IsShut = lasting == 0.0;
    }, Frame);
    if (play == "-") player.Listen(Console.In);
    else isPlayed = player.TryPlay(play);
}

// Keeps the lookups below valid when nothing was measured.
if (frames.Count == 0) frames.Add(0.0);
// The first second isn't measured, because the game still loads bundles and compiles code then, while players only see a curtain.
var steady = frames.Skip(timingsOnly ? 60 : 0).DefaultIfEmpty(frames[^1]).Order().ToArray();
// The times are sorted, so positions give the shares: of 100 frames, index 50 is the median and
// index 95 starts the slowest twentieth.
Console.WriteLine(string.Create(
    CultureInfo.InvariantCulture,
    $"{(timingsOnly ? "own share of a frame" : "frame with the software driver")}: median {steady[steady.Length / 2]:0.00} ms, "
    + $"slowest twentieth {steady[steady.Length * 19 / 20]:0.00} ms, "
    + $"{Drawing.Statistics.Draws} draws, {Drawing.Statistics.Changes} state changes"));

var complaints = game.Log.Where(static entry => entry.Level != LogLevel.Info).ToList();
foreach (var entry in complaints) Console.WriteLine(entry);
return complaints.Count == 0 && isPlayed ? 0 : 1;

// Returns the word after the option and removes both from the arguments: "W01_L02 --lasting 1 3"
// yields "1" and leaves "W01_L02 3". If the option is missing or is the last word, the result is
// null and the arguments stay as they are.
string? Take(string option)
{
    var place = Array.IndexOf(args, option);
    if (place < 0 || place + 1 >= args.Length) return null;
    var value = args[place + 1];
    args = [.. args[..place], .. args[(place + 2)..]];
    return value;
}

// Advances the game by simulated seconds but measures real time. Frames behind a closed shutter
// are left out, as they would lower the median, except with --timings.
void Frame(double seconds)
{
    var start = Stopwatch.GetTimestamp();
    game.Host.Step(seconds);
    if (timingsOnly || !window.IsShut) frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
}

Picture Look() => isPhoto ? Photograph.Take() : Picture.OfScreen();

void DrawPlan()
{
    // Adds the labels that Draw looks for; without them Draw returns at once.
    RoomPlan.LookAtAll();
    RoomPlan.Draw();
}

void UseSoftwareDriver()
{
    // The native driver reads the environment of the process, of which .NET only changes a copy.
    SDL.SDL3.SDL_setenv_unsafe("SDL_VIDEO_DRIVER", "offscreen", 1);
    SDL.SDL3.SDL_setenv_unsafe("SDL_AUDIO_DRIVER", "dummy", 1);
    // Makes the driver reject everything that a driver for OpenGL 3.3 would reject.
    SDL.SDL3.SDL_setenv_unsafe("MESA_GL_VERSION_OVERRIDE", "3.3", 1);
    SDL.SDL3.SDL_setenv_unsafe("MESA_GLSL_VERSION_OVERRIDE", "330", 1);
    SDL.SDL3.SDL_setenv_unsafe("MESA_SHADER_CACHE_DISABLE", "true", 1);
    // Turns the driver's work into nothing, so that the measured time is the game's own.
    if (timingsOnly) SDL.SDL3.SDL_setenv_unsafe("GALLIUM_NOOP", "true", 1);
}
