/*
 * Draws the background texture across the whole of rect, then the foreground over the part given
 * by Value. OnCreated makes both textures and OnDestroyed releases them. The colours are read only
 * in OnCreated, so later changes to these fields don't show.
 */
using System;
using Engine;

/// <summary>Draws a simple bar on the screen, for developers.</summary>
public sealed class ValueBar : Component
{
    /// <summary>Position and size in pixels from the upper left corner of the screen.</summary>
    public Rect rect;

    public FillDirection fillDirection;
    public Color backgroundColor;
    public Color foregroundColor;

    private Texture2D background = null!;
    private Texture2D foreGround = null!;

    public enum FillDirection
    {
        LeftToRight = 0,
        RightToLeft = 1,
        BottomToTop = 2,
        TopToBottom = 3,
    }

    /// <summary>Filled fraction of the bar, from 0 to 1.</summary>
    public float Value
    {
        get;
        // Larger input just fills the bar: PerformanceMonitor passes 2 for a frame of 1/30 second,
        // which is stored as 1.
        set => field = Math.Clamp(value, 0f, 1f);
    }

    protected override void OnCreated()
    {
        background = Plain(backgroundColor);
        foreGround = Plain(foregroundColor);
    }

    protected override void OnDestroyed()
    {
        background.Destroy();
        foreGround.Destroy();
    }

    protected override void OnImmediateDraw()
    {
        Immediate.DrawTexture(rect, background);
        var filled = rect;
        // Length that stays empty. The comparison relies on the two horizontal directions coming
        // first in the enum. With a width of 160 and a Value of 0.25, gap is 120 and 40 pixels are
        // filled.
        var gap = fillDirection <= FillDirection.RightToLeft ? rect.width * (1f - Value) : rect.height * (1f - Value);
        switch (fillDirection)
        {
            case FillDirection.LeftToRight:
                filled.width -= gap;
                break;
            case FillDirection.RightToLeft:
                // Moving the left edge by gap while shortening the width by gap keeps the right
                // edge in place.
                filled.x += gap;
                filled.width -= gap;
                break;
            case FillDirection.BottomToTop:
                filled.y += gap;
                filled.height -= gap;
                break;
            case FillDirection.TopToBottom:
                filled.height -= gap;
                break;
        }

        Immediate.DrawTexture(filled, foreGround);
    }

    private static Texture2D Plain(Color color)
    {
        var texture = new Texture2D(1, 1);
        texture.SetPixels([color]);
        return texture;
    }
}
