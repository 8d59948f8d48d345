using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A window created with SDL. With SDL's "offscreen" driver, it works without a display.</summary>
public sealed unsafe class SdlWindow : GameWindow
{
    /// <summary>The dots per inch that correspond to a display scale of 1.</summary>
    private const float PlainDotsPerInch = 96f;

    /// <summary>The largest part of the screen that a window may cover, so that its title bar stays within reach.</summary>
    private const float LargestShare = 0.9f;

    /// <summary>The OpenGL constant GL_RENDERER.</summary>
    private const uint RendererName = 0x1F01;

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private List<DisplayMode>? modes;
    private Vector2Int size;
    private bool isShown, hasFocus;
    private int verticalSync;
    private bool disposed;

    /// <summary>
    /// Creates the window, which is hidden until <see cref="Show"/> is called, and activates its OpenGL context on the calling thread. Only
    /// this thread can draw.
    /// </summary>
    public SdlWindow(string title, Vector2Int size)
    {
        NativeMemory.Keep();
        Require(SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO), "there is no screen");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        // On systems that measure windows in pixels, the window would otherwise be tiny on a high-resolution display.
        var scale = Math.Max(1f, SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()));
        window = SDL_CreateWindow(title, (int)(size.x * scale), (int)(size.y * scale),
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        Require(window != null, "the game needs OpenGL 3.3");
        context = SDL_GL_CreateContext(window);
        Require(context != null, "the game needs OpenGL 3.3");
        GraphicsDevice = ReadText(RendererName);
        Measure();
        VerticalSync = 1;
    }

    /// <summary>The SDL window, which the input code needs to confine the pointer.</summary>
    internal SDL_Window* Native => window;

    public override Vector2Int Size => size;
    public override float PixelDensity => SDL_GetWindowPixelDensity(window) is > 0f and var density ? density : 1f;
    public override string GraphicsDevice { get; }
    public override bool HasFocus => hasFocus;
    public override bool IsSeen =>
        (SDL_GetWindowFlags(window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN)) == 0;
    public override float DotsPerInch => SDL_GetDisplayContentScale(SDL_GetDisplayForWindow(window)) * PlainDotsPerInch;
    public override bool IsFullScreen => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;

    public override Rect SafeArea
    {
        get
        {
            SDL_Rect safe;
            if (!SDL_GetWindowSafeArea(window, &safe)) return base.SafeArea;
            var density = PixelDensity;
            return new Rect(safe.x * density, size.y - (safe.y + safe.h) * density, safe.w * density, safe.h * density);
        }
    }

    public override DisplayMode Mode
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
            return mode == null ? base.Mode : ModeOf(mode);
        }
    }

    public override IReadOnlyList<DisplayMode> Modes => modes ??= ReadModes();

    public override int VerticalSync
    {
        get => verticalSync;
        set
        {
            verticalSync = value;
            SDL_GL_SetSwapInterval(value);
        }
    }

    public override bool SetSize(Vector2Int size, bool fullScreen)
    {
        bool isTaken;
        if (fullScreen)
        {
            // A size that matches the desktop needs no change of the display mode; the window just covers the screen.
            SDL_DisplayMode closest;
            var isOther = (Mode.Width, Mode.Height) != (size.x, size.y)
                && SDL_GetClosestFullscreenDisplayMode(SDL_GetDisplayForWindow(window), size.x, size.y, 0f, true, &closest);
            isTaken = SDL_SetWindowFullscreenMode(window, isOther ? &closest : null) && SDL_SetWindowFullscreen(window, true);
        }
        else
        {
            isTaken = SDL_SetWindowFullscreen(window, false);
            // SDL ignores a new size until the window has left the full screen.
            SDL_SyncWindow(window);
            var display = SDL_GetDisplayForWindow(window);
            SDL_Rect free;
            var scale = 1f / PixelDensity;
            if (SDL_GetDisplayUsableBounds(display, &free))
                scale = Math.Min(scale, Math.Min((float)free.w / size.x, (float)free.h / size.y) * LargestShare);
            isTaken &= SDL_SetWindowSize(window, (int)MathF.Round(size.x * scale), (int)MathF.Round(size.y * scale));
            var centre = (int)SDL_WINDOWPOS_CENTERED_DISPLAY(display);
            SDL_SetWindowPosition(window, centre, centre);
        }

        SDL_SyncWindow(window);
        Measure();
        return isTaken;
    }

    public override void Show()
    {
        if (isShown) return;
        isShown = true;
        // Windows and Linux first show every new window as a normal one, and enlarge it then. To hide this, it already covers the screen
        // before, without a title bar. macOS animates the change and needs a normal window for it.
        var coversScreen = IsFullScreen && !OperatingSystem.IsMacOS();
        if (coversScreen)
        {
            SDL_Rect screen;
            SDL_GetDisplayBounds(SDL_GetDisplayForWindow(window), &screen);
            SDL_SetWindowBordered(window, false);
            SDL_SetWindowPosition(window, screen.x, screen.y);
            SDL_SetWindowSize(window, screen.w, screen.h);
        }

        SDL_ShowWindow(window);
        SDL_SyncWindow(window);
        if (coversScreen) SDL_SetWindowBordered(window, true);
        hasFocus = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        Measure();
    }

    public override nint FindFunction(string name) => SDL_GL_GetProcAddress(name);

    public override void Present() => SDL_GL_SwapWindow(window);

    internal void Handle(in SDL_Event report)
    {
        switch (report.Type)
        {
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                Measure();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
                modes = null;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                hasFocus = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                hasFocus = false;
                break;
        }
    }

    public override void Dispose()
    {
        if (disposed) return;
        disposed = true;
        if (context != null) SDL_GL_DestroyContext(context);
        if (window != null) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        base.Dispose();
    }

    private string ReadText(uint name)
    {
        var read = (delegate* unmanaged<uint, byte*>)FindFunction("glGetString");
        return Marshal.PtrToStringUTF8((nint)read(name)) ?? "";
    }

    private void Measure()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(window, &width, &height)) size = new Vector2Int(width, height);
    }

    private List<DisplayMode> ReadModes()
    {
        var found = new List<DisplayMode>();
        using var offered = SDL_GetFullscreenDisplayModes(SDL_GetDisplayForWindow(window));
        for (var i = 0; offered is not null && i < offered.Count; i++)
        {
            var mode = offered[i];
            found.Add(ModeOf(&mode));
        }

        // SDL returns the largest mode first, but this list starts with the smallest one.
        found.Reverse();
        return found.Count > 0 ? found : [Mode];
    }

    private static DisplayMode ModeOf(SDL_DisplayMode* mode) =>
        new((int)MathF.Round(mode->w * mode->pixel_density), (int)MathF.Round(mode->h * mode->pixel_density), mode->refresh_rate);

    private void Require(bool succeeded, string reason)
    {
        if (succeeded) return;
        var error = SDL_GetError();
        Dispose();
        throw new InvalidOperationException($"The game's window can't be opened: {reason} ({error}).");
    }
}
