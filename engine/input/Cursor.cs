/*
 * Holds the pointer's visibility and confinement, and passes both to the host's input source
 * whenever one of them changes.
 */
namespace Engine;

public static class Cursor
{
    static Cursor() => CleanStart.Register(Reset);

    public static bool IsVisible
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Tell();
        }
    } = true;

    /// <summary>Whether the pointer is confined to the window.</summary>
    public static bool IsConfined
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Tell();
        }
    }

    private static void Tell() => GameLoop.Host.Input.SetCursor(IsVisible, IsConfined);

    private static void Reset()
    {
        // Going through the setters means that the host is only told about values that differ from
        // these.
        IsVisible = true;
        IsConfined = false;
    }
}
