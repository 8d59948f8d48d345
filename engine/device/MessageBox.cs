using System;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's own box with a sentence and a button, for what is to be said while there is no picture of ours.</summary>
public static class MessageBox
{
    /// <summary>Returns when the player has closed it; false where the system can show none.</summary>
    public static unsafe bool Show(string title, string sentence)
    {
        try
        {
            // On X11 the box is as wide as its longest line, even if that is wider than the screen.
            if (System.OperatingSystem.IsLinux()) sentence = Regex.Replace(sentence, @"(.{60}\S*) ", "$1\n");
            return SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, sentence, null);
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }
}
