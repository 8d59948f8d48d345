using System;

namespace Engine;

/// <summary>The running program: its focus, its end, and functions of the operating system, such as sharing a file.</summary>
public static class Application
{
    private static bool isAskedToQuit;

    static Application() => CleanStart.Register(Reset);

    /// <summary>Raised with true when the window gets the focus, and with false when it loses it.</summary>
    public static event Action<bool>? FocusChanged;

    public static bool IsRunning => true;

    /// <summary>
    /// Whether the program is ending. True as soon as the quit callbacks are called, and still true while the objects are destroyed
    /// afterwards.
    /// </summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Whether all quit callbacks were called and all objects were destroyed.</summary>
    public static bool HasQuit { get; private set; }

    /// <summary>A message that is shown to the player after the game has ended, for example that some settings couldn't be saved.</summary>
    public static string? LastWord { get; set; }

    /// <summary>Ends the program at the end of this frame.</summary>
    public static void Quit() => isAskedToQuit = true;

    /// <summary>Whether the screen may turn off when there is no input.</summary>
    public static bool AllowsSleep
    {
        get => GameLoop.Host.AllowsSleep;
        set => GameLoop.Host.AllowsSleep = value;
    }

    public static void Minimize() => GameLoop.Host.Minimize();

    /// <summary>Shows a short message in front of the game, or logs it if the system doesn't support such messages.</summary>
    public static void ShowToast(string message) => GameLoop.Host.ShowToast(message);

    /// <summary>
    /// Shares a file of the game, such as a screenshot, with another program. Returns false if the system doesn't support this.
    /// </summary>
    public static bool ShareFile(string path) => GameLoop.Host.ShareFile(path);

    /// <summary>
    /// Ends the program if this was requested: calls the quit callbacks, then destroys all objects. Called at the end of the frame.
    /// </summary>
    internal static void EndIfAsked()
    {
        if (!isAskedToQuit || HasQuit) return;
        IsQuitting = true;
        Broadcast.Send(static component => component.OnQuit());
        Scenes.EndAll();
        // Writes settings that haven't been saved yet.
        if (!Preferences.TryFlush()) LastWord ??= "Your changes in the options could not be saved.";
        HasQuit = true;
    }

    internal static void RaiseFocusChanged(bool hasFocus)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(FocusChanged)) Guard.Call(() => listener(hasFocus));
        Broadcast.Send(hasFocus ? static component => component.OnFocusChanged(true) : static component => component.OnFocusChanged(false));
    }

    private static void Reset()
    {
        FocusChanged = null;
        LastWord = null;
        isAskedToQuit = IsQuitting = HasQuit = false;
    }
}
