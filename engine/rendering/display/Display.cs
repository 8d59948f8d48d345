using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The screen: its size, how it is filled, and how often.</summary>
public static class Display
{
    private static Vector2Int asked;

    static Display() => CleanStart.Register(Reset);

    /// <summary>The picture's size in pixels. A new size counts from the next frame on.</summary>
    public static int Width { get; private set; } = 1280;

    public static int Height { get; private set; } = 720;
    public static bool IsFullScreen { get; private set; }

    /// <summary>The present size with the screen's refresh rate.</summary>
    public static DisplayMode Mode => new(Width, Height, 60f);

    /// <summary>All sizes that the screen offers.</summary>
    public static IReadOnlyList<DisplayMode> Modes => [Mode];

    /// <summary>How many of the screen's pictures each frame waits for: 0 none, 1 every one.</summary>
    public static int VerticalSync { get; set; } = 1;

    /// <summary>Frames a second; -1 and 0 leave it to the display.</summary>
    public static int TargetFrameRate { get; set; } = -1;

    /// <summary>How many frames may wait for the graphics card.</summary>
    public static int MaxQueuedFrames { get; set; } = 2;

    /// <summary>0 shows textures in full size, 1 halved, 2 quartered.</summary>
    public static int TextureMipLimit { get; set; }

    /// <summary>The part of the screen in pixels that no camera hole or rounded corner hides.</summary>
    public static Rect SafeArea => new(0f, 0f, Width, Height);

    public static ScreenOrientation Orientation => ScreenOrientation.Landscape;

    /// <summary>Dots per inch; never 0.</summary>
    public static float Dpi => 96f;

    /// <summary>Asks for another size; those not above 0 are refused. Full screen keeps the desktop's mode and scales the picture.</summary>
    public static void SetResolution(int width, int height, bool fullScreen, int refreshRate = 0)
    {
        if (width <= 0 || height <= 0)
        {
            EngineLog.Error($"A screen of {width} × {height} pixels is no screen.");
            return;
        }

        asked = new Vector2Int(width, height);
        IsFullScreen = fullScreen;
    }

    /// <summary>Phase 1: the size that was asked for counts from here on.</summary>
    internal static void BeginFrame()
    {
        if (asked.x <= 0) return;
        Width = asked.x;
        Height = asked.y;
        asked = default;
    }

    private static void Reset()
    {
        asked = default;
        Width = 1280;
        Height = 720;
        IsFullScreen = false;
        VerticalSync = 1;
        TargetFrameRate = -1;
        MaxQueuedFrames = 2;
        TextureMipLimit = 0;
    }
}
