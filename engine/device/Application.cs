using System;

namespace Engine;

/// <summary>The running program: its focus and its end.</summary>
public static class Application
{
    static Application() => CleanStart.Register(Reset);

    /// <summary>The window has won (true) or lost the player's attention.</summary>
    public static event Action<bool>? FocusChanged;

    public static bool IsRunning => true;

    /// <summary>True while the objects go because the program ends.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>True once everything has been told and has gone.</summary>
    public static bool HasQuit { get; private set; }

    /// <summary>Ends the program at the end of this frame.</summary>
    public static void Quit() => HasQuit = true;

    internal static void RaiseFocusChanged(bool hasFocus) => FocusChanged?.Invoke(hasFocus);

    private static void Reset()
    {
        FocusChanged = null;
        IsQuitting = HasQuit = false;
    }
}
