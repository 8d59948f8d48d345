using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The machine under the game, behind small doors. Nothing above the engine can tell which one is open.</summary>
public abstract class Host : IDisposable
{
    /// <summary>Real seconds since the host was opened.</summary>
    public abstract double Seconds { get; }

    /// <summary>How long the last frame took until its picture was shown, without the wait for the next one's turn; 0 where frames take no
    /// real time.</summary>
    public virtual double FrameWork => 0.0;

    /// <summary>Whether content is read beside the frames; else it is there with the next frame, so that every run is the same.</summary>
    public virtual bool WorksInBackground => true;

    /// <summary>How often a second the screen shows a new picture; 0 when that is unknown or there is none.</summary>
    public virtual double RefreshRate => Window?.Mode.RefreshRate ?? 0.0;

    /// <summary>The folder in which preferences, saves and screenshots lie.</summary>
    public abstract string DataFolder { get; }

    /// <summary>The window to draw in; nothing when the game runs without a picture.</summary>
    public virtual GameWindow? Window => null;

    /// <summary>Where gamepads, keys, mouse and touches come from.</summary>
    public abstract IInputSource Input { get; }

    /// <summary>How mixed sound leaves the machine.</summary>
    public abstract ISoundOutput Sound { get; }

    /// <summary>What the program was started with; its own name comes first.</summary>
    public virtual IReadOnlyList<string> CommandLine => Environment.GetCommandLineArgs();

    /// <summary>Whether the screen may go dark while nobody touches anything.</summary>
    public virtual bool AllowsSleep { get; set; } = true;

    /// <summary>Shows an address that has been checked, in the browser or the shop; false when the system cannot.</summary>
    public virtual bool OpenAddress(string address) => false;

    /// <summary>Puts the game behind the player's other programs; it runs on.</summary>
    public virtual void Minimize()
    {
    }

    /// <summary>Shows a short message above the game; systems without such messages get it in the log.</summary>
    public virtual void ShowToast(string message) => EngineLog.Info(message);

    /// <summary>Hands a file of the game, such as a picture, to the player's other programs; false when the system cannot.</summary>
    public virtual bool ShareFile(string path) => false;

    /// <summary>Phase 1: takes what the machine has reported since the last frame and hands it to the window and the input.</summary>
    public virtual void Poll()
    {
    }

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
