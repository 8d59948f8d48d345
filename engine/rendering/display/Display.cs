using System;
using System.Collections.Generic;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The screen: its size, how it is filled, and how often.</summary>
public static class Display
{
    private static readonly Vector2Int WithoutWindow = new(1280, 720);
    private static readonly Queue<nint> Unfinished = new();
    private static Vector2Int size, windowSize;
    private static (Vector2Int Size, bool FullScreen)? asked;
    private static int generation;

    static Display() => CleanStart.Register(Reset);

    /// <summary>The picture's size in pixels. A new size counts from the next frame on.</summary>
    public static int Width => Size.x;

    public static int Height => Size.y;

    /// <summary>The picture's size with the screen's refresh rate.</summary>
    public static DisplayMode Mode => new(Width, Height, Window?.Mode.RefreshRate ?? 60f);

    /// <summary>All sizes that the screen offers.</summary>
    public static IReadOnlyList<DisplayMode> Modes => Window?.Modes ?? [Mode];

    public static bool IsFullScreen { get; private set; }

    /// <summary>The size that was asked for last can't be shown; the one before stays.</summary>
    public static event Action? Refused;

    /// <summary>How many of the screen's pictures each frame waits for: 0 none, 1 every one.</summary>
    public static int VerticalSync { get; set; } = 1;

    /// <summary>Frames a second; -1 and 0 leave it to the display.</summary>
    public static int TargetFrameRate { get; set; } = -1;

    /// <summary>Frames a second at most, whatever was asked for: an even pace where a faster one can't be kept. 0 leaves it alone.</summary>
    public static int SteadyFrameRate { get; set; }

    /// <summary>False while the window is minimised, and nobody would see a picture.</summary>
    public static bool IsSeen => Window is not { IsSeen: false };

    /// <summary>How many frames may wait for the graphics card.</summary>
    public static int MaxQueuedFrames { get; set; } = 2;

    /// <summary>0 shows textures in full size, 1 halved, 2 quartered.</summary>
    public static int TextureMipLimit { get; set; }

    /// <summary>How large cameras draw, as a share of the picture's width and height. It is enlarged below an interface that stays
    /// sharp.</summary>
    public static float PictureShare { get; set; } = 1f;

    /// <summary>Smooths edges by the light of their neighbours alone, in one go, for machines that draw slowly.</summary>
    public static bool SmoothsQuickly { get; set; }

    /// <summary>
    /// Keeps what never moves as a picture, and draws only what lives. That helps machines that draw with their processor; graphics cards
    /// draw scenery sooner than they copy it.
    /// </summary>
    public static bool KeepsStillScenery { get; set; }

    /// <summary>Whether the last picture could take what is kept: while a camera zooms, everything is drawn.</summary>
    public static bool HasTakenStillScenery => StillScenery.HasServed;

    /// <summary>Multiplies the finished picture, the interface included.</summary>
    public static float Brightness { get; set; } = 1f;

    /// <summary>The interface hides the whole picture, such as a curtain does: meanwhile nobody draws the level.</summary>
    public static bool IsCovered { get; set; }

    /// <summary>False from the moment in which a scene opens until all its shaders and its first picture are ready.</summary>
    public static bool IsReady => !ShaderWarmUp.IsAtWork;

    /// <summary>The part of the screen in pixels that no camera hole or rounded corner hides.</summary>
    public static Rect SafeArea
    {
        get
        {
            if (Window is not { Size: { x: > 0, y: > 0 } } window) return new Rect(0f, 0f, Width, Height);
            var safe = window.SafeArea;
            // Bars beside the picture may take the notch upon themselves.
            Vector2 screen = new(Width, Height), from = Vector2.Max(FromWindow(safe.Position), Vector2.Zero),
                to = Vector2.Min(FromWindow(safe.Position + safe.Size), screen);
            return new Rect(from.x, from.y, to.x - from.x, to.y - from.y);
        }
    }

    /// <summary>A desktop's screen lies on its long side.</summary>
    public static ScreenOrientation Orientation => GameLoop.Host.Input.Orientation;

    /// <summary>Dots per inch; 0 when the machine doesn't know.</summary>
    public static float Dpi => Window?.DotsPerInch ?? 0f;

    private static GameWindow? Window => GameLoop.Host.Window;
    private static Vector2Int Size => size.x > 0 ? size : size = windowSize = Window?.Size ?? WithoutWindow;

    /// <summary>
    /// Asks for another size; those not above 0 are refused. Full screen keeps the desktop's mode and scales the picture, so the
    /// refresh rate stays the desktop's, whatever is asked for.
    /// </summary>
    public static void SetResolution(int width, int height, bool fullScreen, float refreshRate = 0f)
    {
        if (width <= 0 || height <= 0)
        {
            EngineLog.Warning($"The screen cannot be {width} × {height} pixels large.");
            return;
        }

        asked = (new Vector2Int(width, height), fullScreen);
    }

    /// <summary>Where a point of the window, in its pixels from the bottom left, lies in the picture.</summary>
    public static Vector2 FromWindow(Vector2 point)
    {
        var area = PictureArea(Window is { Size: { x: > 0, y: > 0 } window } ? window : Size);
        return new Vector2((point.x - area.x) * Width / area.width, (point.y - area.y) * Height / area.height);
    }

    /// <summary>Copies the finished picture into the window.</summary>
    internal static void Show(RenderTexture picture)
    {
        if (Window is not { Size: { x: > 0, y: > 0 } } window) return;
        if (generation != Graphics.Generation)
        {
            generation = Graphics.Generation;
            Unfinished.Clear();
        }

        if (window.VerticalSync != VerticalSync) window.VerticalSync = VerticalSync;
        var gl = Graphics.Gl;
        var area = PictureArea(window.Size);
        picture.BindAsTarget();
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        var isSmaller = area.width < window.Size.x || area.height < window.Size.y;
        if (isSmaller) Painter.Clear(false, true, Color.Black, 1f);
        var filter = (int)area.width == picture.Width && (int)area.height == picture.Height
            ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear;
        gl.BlitFramebuffer(0, 0, picture.Width, picture.Height, (int)area.x, (int)area.y, (int)area.XMax, (int)area.YMax,
            ClearBufferMask.ColorBufferBit, filter);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, picture.FramebufferId);
        LimitQueue(gl);
    }

    /// <summary>Phase 1: what was asked for counts from here on, and so does a window that the player has drawn larger.</summary>
    internal static void BeginFrame()
    {
        if (asked is { } wish)
        {
            asked = null;
            var window = Window;
            // The desktop's own size keeps its mode.
            var isTaken = window?.SetSize(wish.FullScreen ? new Vector2Int(window.Mode.Width, window.Mode.Height) : wish.Size,
                wish.FullScreen);
            if (isTaken == false)
            {
                // What worked before still does.
                EngineLog.Warning($"The screen refuses {wish.Size.x} × {wish.Size.y} pixels.");
                window!.SetSize(windowSize, IsFullScreen);
                Refused?.Invoke();
                return;
            }

            IsFullScreen = wish.FullScreen;
            size = wish.Size;
            windowSize = window?.Size ?? size;
        }
        else if (Window is { Size: { x: > 0, y: > 0 } } window && window.Size != windowSize)
        {
            // A minimised window has no size, and the picture keeps its own.
            windowSize = window.Size;
            if (!IsFullScreen) size = windowSize;
        }
    }

    /// <summary>The largest part of the window with the picture's proportions, in its middle.</summary>
    private static Rect PictureArea(Vector2Int window)
    {
        var scale = Math.Min((float)window.x / Width, (float)window.y / Height);
        float width = MathF.Round(Width * scale), height = MathF.Round(Height * scale);
        return new Rect(MathF.Floor((window.x - width) * 0.5f), MathF.Floor((window.y - height) * 0.5f), width, height);
    }

    /// <summary>Waits when the card is more frames behind than allowed, so that the player's hands are not.</summary>
    private static void LimitQueue(GL gl)
    {
        Unfinished.Enqueue(gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None));
        while (Unfinished.Count > Math.Max(1, MaxQueuedFrames))
        {
            const ulong longest = 1_000_000_000;
            var fence = Unfinished.Dequeue();
            gl.ClientWaitSync(fence, SyncObjectMask.Bit, longest);
            gl.DeleteSync(fence);
        }
    }

    private static void Reset()
    {
        size = windowSize = default;
        asked = null;
        Refused = null;
        IsFullScreen = false;
        VerticalSync = 1;
        TargetFrameRate = -1;
        SteadyFrameRate = 0;
        MaxQueuedFrames = 2;
        TextureMipLimit = 0;
        SmoothsQuickly = IsCovered = false;
        Brightness = PictureShare = 1f;
        KeepsStillScenery = false;
    }
}
