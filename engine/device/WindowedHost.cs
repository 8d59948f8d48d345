using System;
using System.Diagnostics;
using System.IO;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The player's machine: a window, real devices, real time.</summary>
public sealed class WindowedHost : Host
{
    /// <summary>For displays that do not tell.</summary>
    private const double CommonRefreshRate = 60.0;

    /// <summary>A little faster than the display, so that waiting here never makes a frame miss its picture.</summary>
    private const double Leeway = 1.1;

    private readonly long start = Stopwatch.GetTimestamp();
    private readonly SdlWindow window;
    private readonly SdlInput input;
    private readonly SdlSound sound = new();

    // A terminal or a shutting-down system ends the game as its window does: with everything saved.
    private readonly PosixSignalRegistration interrupt;
    private readonly PosixSignalRegistration terminate;
    private readonly PosixSignalRegistration hangUp;
    private volatile bool isToldToEnd;
    private double frameWork;

    /// <summary>Opens the window; the game's data lie in the given folder, or in the player's own
    /// one for the program of this title.</summary>
    public WindowedHost(string title, Vector2Int size, string? dataFolder = null)
    {
        // By this name the player finds the game among his programs and in the mixer of the system.
        SDL_SetAppMetadata(title, null, title.ToLowerInvariant());
        window = new SdlWindow(title, size);
        input = new SdlInput(window);
        DataFolder = MakeFolder(dataFolder ?? FolderOf(title));
        interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndGently);
        terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndGently);
        hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, EndGently);
    }

    /// <summary>Where the player's own data lie for the program of this title.</summary>
    public static string FolderOf(string title) => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), title);

    public override double RefreshRate => window.Mode.RefreshRate;
    public override double FrameWork => frameWork;
    public override double Seconds => Stopwatch.GetElapsedTime(start).TotalSeconds;
    public override string DataFolder { get; }
    public override GameWindow Window => window;
    public override IInputSource Input => input;
    public override ISoundOutput Sound => sound;

    public override bool AllowsSleep
    {
        get => base.AllowsSleep;
        set
        {
            base.AllowsSleep = value;
            if (value) SDL_EnableScreenSaver();
            else SDL_DisableScreenSaver();
        }
    }

    public override bool OpenAddress(string address)
    {
        if (SDL_OpenURL(address)) return true;
        EngineLog.Error($"The system cannot open {address}: {SDL_GetError()}");
        return false;
    }

    /// <summary>Desktops have no common way to share: the file's folder opens, from where it can go anywhere.</summary>
    public override bool ShareFile(string path) => OpenAddress(new Uri(Path.GetDirectoryName(Path.GetFullPath(path))!).AbsoluteUri);

    public override unsafe void Minimize() => SDL_MinimizeWindow(window.Native);

    /// <summary>Runs frame after frame in real time until the game quits.</summary>
    public void Run()
    {
        var last = Seconds;
        while (!Application.HasQuit)
        {
            var now = Seconds;
            // Also the machine may have slept, or the system held the window: the game does not leap ahead.
            GameLoop.Advance(Math.Min(now - last, FrameClock.LongestFrame));
            last = now;
            frameWork = Seconds - now;
            WaitForNextFrame(now);
        }
    }

    public override unsafe void Poll()
    {
        if (isToldToEnd) Application.Quit();
        SDL_Event report;
        while (SDL_PollEvent(&report))
        {
            if (report.Type is SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED) Application.Quit();
            window.Handle(in report);
            input.Handle(in report);
        }
    }

    public override void Dispose()
    {
        interrupt.Dispose();
        terminate.Dispose();
        hangUp.Dispose();
        sound.Dispose();
        input.Dispose();
        window.Dispose();
        base.Dispose();
    }

    private static string MakeFolder(string path)
    {
        try
        {
            path = Directory.CreateDirectory(path).FullName;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            var instead = Directory.CreateTempSubdirectory("vimbrel-").FullName;
            EngineLog.Error(
                $"Saved games and settings cannot lie in {path} ({error.Message}). Until that is mended they lie in {instead}.");
            return instead;
        }

        try
        {
            new FileStream(Path.Combine(path, $"writable-{Environment.ProcessId}"), FileMode.Create, FileAccess.Write, FileShare.None, 1,
                FileOptions.DeleteOnClose).Dispose();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // What lies there already can still be played.
            EngineLog.Error($"Nothing can be saved until the game may write in {path} ({error.Message}).");
        }

        return path;
    }

    private void EndGently(PosixSignalContext signal)
    {
        // Who has to ask twice wants it at once.
        signal.Cancel = !isToldToEnd;
        isToldToEnd = true;
    }

    /// <summary>Keeps to the frame rate that was asked for. Else the display sets the pace, but not while the
    /// window is hidden or never waits.</summary>
    private void WaitForNextFrame(double frameStart)
    {
        var rate = Display.TargetFrameRate > 0 ? Display.TargetFrameRate : (RefreshRate > 0.0 ? RefreshRate : CommonRefreshRate) * Leeway;
        if (Display.SteadyFrameRate > 0) rate = Math.Min(rate, Display.SteadyFrameRate);
        var left = frameStart + 1.0 / rate - Seconds;
        if (left > 0.0) SDL_DelayPrecise((ulong)(left * 1e9));
    }
}
