using System;
using System.Diagnostics;
using System.IO;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The host for players, with a window, real devices and real time.</summary>
public sealed class WindowedHost : Host
{
    /// <summary>Refresh rate in hertz that is assumed if the display doesn't report one.</summary>
    private const double CommonRefreshRate = 60.0;

    /// <summary>
    /// Factor by which the frame rate limit exceeds the refresh rate, so that the limit never delays a frame beyond the next refresh.
    /// </summary>
    private const double Leeway = 1.1;

    private readonly long start = Stopwatch.GetTimestamp();
    private readonly SdlWindow window;
    private readonly SdlInput input;
    private readonly SdlSound sound = new();

    // Handles termination signals, so that the game ends normally and saves everything.
    private readonly PosixSignalRegistration interrupt;
    private readonly PosixSignalRegistration terminate;
    private readonly PosixSignalRegistration hangUp;
    private volatile bool isToldToEnd;
    private double frameWork;

    /// <summary>Opens the window. By default, data is stored in the player's folder for programs with this title.</summary>
    public WindowedHost(string title, Vector2Int size, string? dataFolder = null)
    {
        // Shown in the system's list of programs and in the volume control.
        SDL_SetAppMetadata(title, null, title.ToLowerInvariant());
        window = new SdlWindow(title, size);
        input = new SdlInput(window);
        DataFolder = MakeFolder(dataFolder ?? FolderOf(title));
        interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndGently);
        terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndGently);
        hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, EndGently);
    }

    /// <summary>Returns the player's data folder for a program with the given title.</summary>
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
        EngineLog.Error($"The address {address} can't be opened: {SDL_GetError()}");
        return false;
    }

    /// <summary>Opens the folder of the file, because desktop systems have no common function for sharing.</summary>
    public override bool ShareFile(string path) => OpenAddress(new Uri(Path.GetDirectoryName(Path.GetFullPath(path))!).AbsoluteUri);

    /// <summary>Sets the window's icon from an .ico file.</summary>
    public unsafe void SetIcon(Stream icon)
    {
        using var file = new BinaryReader(icon);
        WindowIcon.Set(window.Native, file.ReadBytes((int)icon.Length));
    }

    public override unsafe void Minimize() => SDL_MinimizeWindow(window.Native);

    /// <summary>Runs the game in real time until it ends.</summary>
    public void Run()
    {
        var last = Seconds;
        while (!Application.HasQuit)
        {
            var now = Seconds;
            // Limited, so that the game doesn't skip ahead after a system sleep or while the player moves the window.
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
            // The game continues, and tells the player that nothing is saved. Each attempt to save tries to create the folder again.
            EngineLog.Error($"Nothing can be saved, because the folder {path} can't be created: {error.Message}");
            return path;
        }

        try
        {
            new FileStream(Path.Combine(path, $"writable-{Environment.ProcessId}"), FileMode.Create, FileAccess.Write, FileShare.None, 1,
                FileOptions.DeleteOnClose).Dispose();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The game continues, because existing saves can still be loaded.
            EngineLog.Error($"Nothing can be saved, because the game can't write to the folder {path}: {error.Message}");
        }

        return path;
    }

    private void EndGently(PosixSignalContext signal)
    {
        // The first signal ends the game normally; a second one ends it immediately.
        signal.Cancel = !isToldToEnd;
        isToldToEnd = true;
    }

    /// <summary>
    /// Waits until the next frame is due, according to the requested frame rate. Without a request, frames are limited to slightly more
    /// than the display's refresh rate. This only matters when the display doesn't delay the frames itself, for example while the window is
    /// hidden.
    /// </summary>
    private void WaitForNextFrame(double frameStart)
    {
        var rate = Display.TargetFrameRate > 0 ? Display.TargetFrameRate : (RefreshRate > 0.0 ? RefreshRate : CommonRefreshRate) * Leeway;
        if (Display.SteadyFrameRate > 0) rate = Math.Min(rate, Display.SteadyFrameRate);
        var left = frameStart + 1.0 / rate - Seconds;
        if (left > 0.0) SDL_DelayPrecise((ulong)(left * 1e9));
    }
}
