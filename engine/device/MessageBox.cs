using System;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A message box of the operating system, for errors while the game can't draw.</summary>
public static class MessageBox
{
    /// <summary>Shows a message and waits until the player closes it. Returns false if the system can't show a message box.</summary>
    public static unsafe bool Show(string title, string sentence)
    {
        try
        {
            // Message boxes on X11 don't wrap long lines, so they could become wider than the screen.
            if (System.OperatingSystem.IsLinux()) sentence = Regex.Replace(sentence, @"(.{60}\S*) ", "$1\n");
            return SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, sentence, null);
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }
}
