using System;
using System.Collections.Generic;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The screen: its resolution, frame rate and graphics settings.</summary>
public static class Display
{
    private static readonly Vector2Int WithoutWindow = new(1280, 720);
    private static readonly Queue<nint> Unfinished = new();
    private static Vector2Int size, windowSize;
    private static (Vector2Int Size, bool FullScreen)? asked;
    private static int generation;

    static Display() => CleanStart.Register(Reset);

    /// <summary>Width of the rendered frame in pixels. A new resolution takes effect in the next frame.</summary>
    public static int Width => Size.x;

    public static int Height => Size.y;

    /// <summary>The current resolution, with the screen's refresh rate.</summary>
    public static DisplayMode Mode => new(Width, Height, Window?.Mode.RefreshRate ?? 60f);

    /// <summary>All resolutions that the screen supports.</summary>
    public static IReadOnlyList<DisplayMode> Modes => Window?.Modes ?? [Mode];

    public static bool IsFullScreen { get; private set; }

    /// <summary>Raised when the requested resolution can't be displayed. The previous resolution stays active.</summary>
    public static event Action? Refused;

    /// <summary>Screen refreshes per frame; 0 disables the wait.</summary>
    public static int VerticalSync { get; set; } = 1;

    /// <summary>The target frame rate. With -1 or 0, the display determines it.</summary>
    public static int TargetFrameRate { get; set; } = -1;

    /// <summary>
    /// Additional upper limit for the frame rate, which all other settings must respect. Gives slow machines an even frame rate; 0 for no
    /// limit.
    /// </summary>
    public static int SteadyFrameRate { get; set; }

    /// <summary>Whether the window is visible. False while it is minimised.</summary>
    public static bool IsSeen => Window is not { IsSeen: false };

    /// <summary>How many frames may wait for the graphics card.</summary>
    public static int MaxQueuedFrames { get; set; } = 2;

    /// <summary>Reduces the resolution of textures: 0 for full size, 1 for half, 2 for a quarter.</summary>
    public static int TextureMipLimit { get; set; }

    /// <summary>
    /// The size at which cameras draw, as a fraction of the frame's width and height. Their image is then enlarged, while the interface is
    /// drawn at full resolution.
    /// </summary>
    public static float PictureShare { get; set; } = 1f;

    /// <summary>
    /// Whether anti-aliasing only compares the brightness of neighbouring pixels in a single pass, which is faster on slow machines.
    /// </summary>
    public static bool SmoothsQuickly { get; set; }

    /// <summary>
    /// Whether static scenery is cached as an image, so that only other objects are drawn in each frame. This is faster for software
    /// rendering; a graphics card redraws scenery faster than it copies the image.
    /// </summary>
    public static bool KeepsStillScenery { get; set; }

    /// <summary>Whether the last frame used the cached image of static scenery. False while a camera zooms.</summary>
    public static bool HasTakenStillScenery => StillScenery.HasServed;

    /// <summary>Factor for the brightness of the finished frame, including the interface.</summary>
    public static float Brightness { get; set; } = 1f;

    /// <summary>
    /// Whether the interface covers the whole screen, for example during a scene transition. The level isn't drawn meanwhile.
    /// </summary>
    public static bool IsCovered { get; set; }

    /// <summary>
    /// Whether the current scene can be shown. False from its opening until all its shaders and its first frame are complete.
    /// </summary>
    public static bool IsReady => !ShaderWarmUp.IsAtWork;

    /// <summary>The part of the screen, in pixels, without camera cut-outs or rounded corners.</summary>
    public static Rect SafeArea
    {
        get
        {
            if (Window is not { Size: { x: > 0, y: > 0 } } window) return new Rect(0f, 0f, Width, Height);
            var safe = window.SafeArea;
            // A cut-out may lie within black bars beside the frame, so the result is limited to the frame.
            Vector2 screen = new(Width, Height), from = Vector2.Max(FromWindow(safe.Position), Vector2.Zero),
                to = Vector2.Min(FromWindow(safe.Position + safe.Size), screen);
            return new Rect(from.x, from.y, to.x - from.x, to.y - from.y);
        }
    }

    /// <summary>The orientation of the screen, always landscape on desktops.</summary>
    public static ScreenOrientation Orientation => GameLoop.Host.Input.Orientation;

    /// <summary>Dots per inch, or 0 if unknown.</summary>
    public static float Dpi => Window?.DotsPerInch ?? 0f;

    private static GameWindow? Window => GameLoop.Host.Window;
    private static Vector2Int Size => size.x > 0 ? size : size = windowSize = Window?.Size ?? WithoutWindow;

    /// <summary>
    /// Requests another resolution. Values must be above 0. Full screen keeps the desktop's display mode and scales the frame, so the
    /// refresh rate has no effect.
    /// </summary>
    public static void SetResolution(int width, int height, bool fullScreen, float refreshRate = 0f)
    {
        if (width <= 0 || height <= 0)
        {
            EngineLog.Warning($"Invalid resolution: {width} × {height} pixels. Both values must be above 0.");
            return;
        }

        asked = (new Vector2Int(width, height), fullScreen);
    }

    /// <summary>Converts a point in the window, in pixels from the bottom left, to a point in the rendered frame.</summary>
    public static Vector2 FromWindow(Vector2 point)
    {
        var area = PictureArea(Window is { Size: { x: > 0, y: > 0 } window } ? window : Size);
        return new Vector2((point.x - area.x) * Width / area.width, (point.y - area.y) * Height / area.height);
    }

    /// <summary>Copies the finished frame to the window.</summary>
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

    /// <summary>Called at the start of each frame: applies a requested resolution, or a window size that the player has changed.</summary>
    internal static void BeginFrame()
    {
        if (asked is { } wish)
        {
            asked = null;
            var window = Window;
            // Full screen uses the desktop's own size, so that the display mode doesn't change.
            var isTaken = window?.SetSize(wish.FullScreen ? new Vector2Int(window.Mode.Width, window.Mode.Height) : wish.Size,
                wish.FullScreen);
            if (isTaken == false)
            {
                // The screen has refused the new size, so the previous one is restored, which the screen is known to support.
                EngineLog.Warning($"The screen doesn't support {wish.Size.x} × {wish.Size.y} pixels. The previous resolution is kept.");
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
            // A minimised window has no size. The frame then keeps its previous size.
            windowSize = window.Size;
            if (!IsFullScreen) size = windowSize;
        }

        Window?.Show();
    }

    /// <summary>Returns the largest centred part of the window with the frame's aspect ratio.</summary>
    private static Rect PictureArea(Vector2Int window)
    {
        var scale = Math.Min((float)window.x / Width, (float)window.y / Height);
        float width = MathF.Round(Width * scale), height = MathF.Round(Height * scale);
        return new Rect(MathF.Floor((window.x - width) * 0.5f), MathF.Floor((window.y - height) * 0.5f), width, height);
    }

    /// <summary>
    /// Waits if the graphics card is too many frames behind, because queued frames delay the response to the player's input.
    /// </summary>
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
