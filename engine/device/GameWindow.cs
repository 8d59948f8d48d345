using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A window with an active OpenGL 3.3 context, and information about its display.</summary>
public abstract class GameWindow : IDisposable
{
    /// <summary>The size of the drawable area in pixels.</summary>
    public abstract Vector2Int Size { get; }

    /// <summary>Number of pixels per unit of the pointer position; above 1 on high-resolution displays.</summary>
    public virtual float PixelDensity => 1f;

    public virtual bool HasFocus => true;

    /// <summary>False while the window is minimized, so that drawing can be skipped.</summary>
    public virtual bool IsSeen => true;

    public virtual string GraphicsDevice => "";

    /// <summary>The resolution of the display in dots per inch; 0 if unknown.</summary>
    public virtual float DotsPerInch => 0f;

    /// <summary>
    /// The part of the drawable area that isn't covered by notches or rounded corners, in pixels from the lower left corner.
    /// </summary>
    public virtual Rect SafeArea => new(0f, 0f, Size.x, Size.y);

    /// <summary>The current resolution and refresh rate of the display.</summary>
    public virtual DisplayMode Mode => new(Size.x, Size.y, 60f);

    /// <summary>The supported display modes, smallest first.</summary>
    public virtual IReadOnlyList<DisplayMode> Modes => [Mode];

    public virtual bool IsFullScreen => false;

    /// <summary>Number of display refreshes for which each frame is shown. 0 turns vertical synchronization off.</summary>
    public virtual int VerticalSync { get; set; }

    /// <summary>Changes the size in pixels, in a window or in full-screen mode. Returns false if the system rejects the change.</summary>
    public virtual bool SetSize(Vector2Int size, bool fullScreen) => true;

    /// <summary>
    /// Called before each frame is drawn. Makes a new window visible, which happens only now so that the player doesn't see how it gets its
    /// size.
    /// </summary>
    public virtual void Show()
    {
    }

    /// <summary>Returns the address of an OpenGL function.</summary>
    public abstract nint FindFunction(string name);

    /// <summary>Shows the drawn frame on the display.</summary>
    public abstract void Present();

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
