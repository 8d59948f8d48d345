using System;

namespace Engine;

/// <summary>The running program: its focus and its end.</summary>
public static class Application
{
    private static bool isAskedToQuit;

    static Application() => CleanStart.Register(Reset);

    /// <summary>The window has won (true) or lost the player's attention.</summary>
    public static event Action<bool>? FocusChanged;

    public static bool IsRunning => true;

    /// <summary>True from the quit callbacks on, and while the objects go because the program ends.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>True once everything has been told and has gone.</summary>
    public static bool HasQuit { get; private set; }

    /// <summary>What the player has to be told when the game has ended: a sentence about something of his that may be lost.</summary>
    public static string? LastWord { get; set; }

    /// <summary>Ends the program at the end of this frame.</summary>
    public static void Quit() => isAskedToQuit = true;

    /// <summary>Whether the screen may go dark while nobody touches anything.</summary>
    public static bool AllowsSleep
    {
        get => GameLoop.Host.AllowsSleep;
        set => GameLoop.Host.AllowsSleep = value;
    }

    /// <summary>Puts the game behind the player's other programs; it runs on.</summary>
    public static void Minimize() => GameLoop.Host.Minimize();

    /// <summary>Shows a short message above the game; systems without such messages get it in the log.</summary>
    public static void ShowToast(string message) => GameLoop.Host.ShowToast(message);

    /// <summary>Hands a file of the game, such as a picture, to the player's other programs; false when the system cannot.</summary>
    public static bool ShareFile(string path) => GameLoop.Host.ShareFile(path);

    /// <summary>The last act of the last frame: everyone hears of the end, then every object goes.</summary>
    internal static void EndIfAsked()
    {
        if (!isAskedToQuit || HasQuit) return;
        IsQuitting = true;
        Broadcast.Send(static component => component.OnQuit());
        Scenes.EndAll();
        // What nobody has written to disk by now.
        if (!Preferences.TryFlush()) LastWord ??= "What you have changed in the options could not be saved.";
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
