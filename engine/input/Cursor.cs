namespace Engine;

/// <summary>The mouse pointer on the screen.</summary>
public static class Cursor
{
    static Cursor() => CleanStart.Register(static () => IsVisible = !(IsConfined = false));

    public static bool IsVisible { get; set; } = true;

    /// <summary>Keeps the pointer inside the window.</summary>
    public static bool IsConfined { get; set; }
}
