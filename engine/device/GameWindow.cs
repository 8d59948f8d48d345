using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A window with a current OpenGL 3.3 context, and the display that it stands on.</summary>
public abstract class GameWindow : IDisposable
{
    /// <summary>The size of the drawable area in pixels.</summary>
    public abstract Vector2Int Size { get; }

    /// <summary>Pixels for each unit in which the system counts the pointer's place; above 1 on dense displays.</summary>
    public virtual float PixelDensity => 1f;

    public virtual bool HasFocus => true;

    /// <summary>False while the window is minimised: nobody would see what is drawn.</summary>
    public virtual bool IsSeen => true;

    /// <summary>The name of the graphics card that draws.</summary>
    public virtual string GraphicsDevice => "";

    /// <summary>The display's dots per inch; 0 when unknown.</summary>
    public virtual float DotsPerInch => 0f;

    /// <summary>The part of the drawable area, in pixels from its lower left corner, that no notch or rounded corner covers.</summary>
    public virtual Rect SafeArea => new(0f, 0f, Size.x, Size.y);

    /// <summary>The display's size and refresh rate as it stands.</summary>
    public virtual DisplayMode Mode => new(Size.x, Size.y, 60f);

    /// <summary>What the display can be set to, smallest first.</summary>
    public virtual IReadOnlyList<DisplayMode> Modes => [Mode];

    public virtual bool IsFullScreen => false;

    /// <summary>How many refreshes of the display a frame waits for; 0 does not wait.</summary>
    public virtual int VerticalSync { get; set; }

    /// <summary>Asks for another size in pixels, in a window or on the whole display; false when the system refuses.</summary>
    public virtual bool SetSize(Vector2Int size, bool fullScreen) => true;

    /// <summary>Where the drawing code finds its OpenGL functions.</summary>
    public abstract nint FindFunction(string name);

    /// <summary>Shows what has been drawn.</summary>
    public abstract void Present();

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
