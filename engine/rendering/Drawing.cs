using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Draws the frame: all cameras in order, then the interface.</summary>
internal static class Drawing
{
    private static readonly List<Camera> Cameras = [];
    private static readonly Stack<CameraPicture> FreePictures = new();
    private static RenderTexture? screen;
    private static Material? brightness;

    static Drawing() => CleanStart.Register(Reset);

    /// <summary>Contains the finished frame until it is copied to the window.</summary>
    public static RenderTexture? ScreenTexture => screen;

    /// <summary>The state of the image being drawn.</summary>
    public static PictureContext Current;

    /// <summary>The current render target, for callbacks that draw into the image.</summary>
    public static RenderTexture? CurrentTarget => Current.Target;

    /// <summary>The graphics card's state changes and draw calls in the last frame.</summary>
    public static (int Changes, int Draws) Statistics { get; private set; }

    /// <summary>Called once per frame: culls objects, raises visibility events and draws. Without a window, nothing is drawn.</summary>
    public static void DrawFrame()
    {
        var hasPixels = Graphics.Open(GameLoop.Host.Window);
        DrawState.Changes = DrawState.Draws = 0;
        if (hasPixels) ShaderWarmUp.Run();
        FrameEffects.Advance();
        ScreenCapture.BeginFrame();
        var target = Screen();
        var level = CameraTarget(target);
        Visibility.BeginFrame();
        Cameras.Clear();
        Camera.InOrder(Cameras);
        if (hasPixels && !Cameras.Exists(static camera => camera.Target is null && camera.Clear == CameraClear.Color))
        {
            level.BindAsTarget();
            Painter.Clear(true, true, Color.Black, 1f);
        }

        // While the window isn't visible, only cameras with a target texture draw, because their images may be needed later.
        var isSeen = GameLoop.Host.Window is not { IsSeen: false } || ScreenCapture.IsAsked;
        var isLevelSeen = isSeen && (!Display.IsCovered || ScreenCapture.IsAsked || ShaderWarmUp.WantsPicture);
        // Cameras with a replacement shader, for example for mirrors and masks, don't make objects count as visible.
        foreach (var camera in Cameras)
            if (camera.IsActiveAndEnabled)
                Draw(camera, level, tells: camera.ReplacementShader is null,
                    paints: (isLevelSeen || camera.Target is not null) && !ShaderWarmUp.HoldsBack(camera));

        Visibility.EndFrame();
        if (level != target)
        {
            if (isLevelSeen) ImageCopy.Copy(level, target);
            TemporaryTextures.Return(level);
        }

        Current = new PictureContext { Target = target, IgnoresDepth = true };
        try
        {
            if (hasPixels)
                Current.Begin(FrameValues.Of(Matrix4x4.Identity, Projections.Pixels(Display.Width, Display.Height), target.Width,
                    target.Height));
            if (isSeen) Canvases.DrawOverlay();
            Immediate.Run();
        }
        finally
        {
            Current = default;
        }

        ScreenCapture.EndFrame(target);
        if (hasPixels && Display.Brightness != 1f) Brighten(target);
        if (hasPixels && isSeen) Display.Show(target);
        ShaderWarmUp.EndFrame();
        DebugLines.EndFrame();
        TemporaryTextures.EndFrame();
        UnpackedPictures.EndFrame();
        Statistics = (DrawState.Changes, DrawState.Draws);
    }

    private static void Brighten(RenderTexture picture)
    {
        brightness ??= new Material("Hidden/Brightness");
        brightness.SetFloat("_Factor", Display.Brightness);
        picture.BindAsTarget();
        Painter.DrawPicture(null, brightness, 0);
    }

    /// <summary>Draws a single image for a camera between two frames. Doesn't change which objects count as visible.</summary>
    public static void DrawNow(Camera camera)
    {
        Graphics.Open();
        Visibility.Refresh();
        Draw(camera, Screen(), tells: false, paints: true);
    }

    private static void Draw(Camera camera, RenderTexture target, bool tells, bool paints)
    {
        // A callback can draw another camera's image while this one is in progress.
        var picture = FreePictures.Count > 0 ? FreePictures.Pop() : new CameraPicture();
        var outer = Current;
        Current = new PictureContext { Target = camera.Target ?? target, Camera = camera };
        Current.Target.ServesCamera = true;
        try
        {
            picture.Draw(camera, Current.Target, tells, paints);
        }
        finally
        {
            Current = outer;
            Current.Resume();
            FreePictures.Push(picture);
        }
    }

    /// <summary>
    /// Returns the texture into which cameras draw: the screen, or a smaller texture that is enlarged before the interface is drawn.
    /// Screenshots are always drawn at full size.
    /// </summary>
    private static RenderTexture CameraTarget(RenderTexture target)
    {
        var share = ScreenCapture.IsAsked ? 1f : Display.PictureShare;
        return share >= 1f ? target
            : TemporaryTextures.Get(Math.Max((int)(target.Width * share), 1), Math.Max((int)(target.Height * share), 1), 24, target.Format);
    }

    /// <summary>Returns the texture for the whole frame, which is finally copied to the window.</summary>
    private static RenderTexture Screen()
    {
        int width = Display.Width * ScreenCapture.Factor, height = Display.Height * ScreenCapture.Factor;
        if (screen is null || screen.Width != width || screen.Height != height)
        {
            screen?.Destroy();
            screen = new RenderTexture(width, height, 24, TextureFormat.RgbaHalf) { Name = "Screen" };
        }

        return screen;
    }

    private static void Reset()
    {
        screen?.Destroy();
        screen = null;
        brightness = null;
        Current = default;
    }
}
