using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The platform on which the game runs: time, window, input, sound and files. The game's code is the same on all hosts.</summary>
public abstract class Host : IDisposable
{
    /// <summary>Real time in seconds since the host was created.</summary>
    public abstract double Seconds { get; }

    /// <summary>
    /// Real time in seconds spent on processing the last frame, without the wait for the next one; 0 on a simulated host.
    /// </summary>
    public virtual double FrameWork => 0.0;

    /// <summary>
    /// Whether content is loaded on worker threads. If not, it is ready in the next frame, so that each run is identical.
    /// </summary>
    public virtual bool WorksInBackground => true;

    /// <summary>The refresh rate of the display in hertz; 0 if unknown or without a display.</summary>
    public virtual double RefreshRate => Window?.Mode.RefreshRate ?? 0.0;

    /// <summary>The folder for preferences, saves and screenshots.</summary>
    public abstract string DataFolder { get; }

    /// <summary>The game's window; null without graphics.</summary>
    public virtual GameWindow? Window => null;

    public abstract IInputSource Input { get; }

    public abstract ISoundOutput Sound { get; }

    /// <summary>The command line; the first entry is the name of the program.</summary>
    public virtual IReadOnlyList<string> CommandLine => Environment.GetCommandLineArgs();

    /// <summary>Whether the screen may turn off when there is no input.</summary>
    public virtual bool AllowsSleep { get; set; } = true;

    /// <summary>Opens a validated address in the browser or app store. Returns false if the system doesn't support this.</summary>
    public virtual bool OpenAddress(string address) => false;

    public virtual void Minimize()
    {
    }

    /// <summary>Shows a short message in front of the game, or logs it if the system doesn't support such messages.</summary>
    public virtual void ShowToast(string message) => EngineLog.Info(message);

    /// <summary>
    /// Shares a file of the game, such as a screenshot, with another program. Returns false if the system doesn't support this.
    /// </summary>
    public virtual bool ShareFile(string path) => false;

    /// <summary>Passes all system events since the last frame to the window and the input. Called at the start of each frame.</summary>
    public virtual void Poll()
    {
    }

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
