using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// A window with a configurable notch, pixel density and list of sizes. Nothing is drawn unless <see cref="IsLookedAt"/> is set.
/// </summary>
public sealed class OtherScreen(int width, int height) : GameWindow
{
    private readonly SdlWindow inner = new("Other screen", new Vector2Int(width, height));
    private Vector2Int size = new(width, height);
    private bool isFullScreen;

    public override Vector2Int Size => size;
    public override bool IsSeen => IsLookedAt;
    public override bool IsFullScreen => isFullScreen;
    public override float DotsPerInch => Density;
    public override Rect SafeArea => new(Notch, 0f, size.x - Notch, size.y);
    public override DisplayMode Mode => new(width, height, RefreshRate);
    public override IReadOnlyList<DisplayMode> Modes => OfferedModes ?? [Mode];

    public bool IsLookedAt { get; set; }

    /// <summary>The mode and size in which the window has appeared; null before.</summary>
    public (Vector2Int Size, bool IsFullScreen)? Opened { get; private set; }

    /// <summary>Pixel density in dots per inch. The default is that of a desktop screen.</summary>
    public float Density { get; init; } = 96f;

    /// <summary>The screen's refresh rate in hertz; 0 if unknown.</summary>
    public float RefreshRate { get; init; } = 60f;

    /// <summary>Width of the notch on the left side, in pixels.</summary>
    public float Notch { get; init; }

    public DisplayMode[]? OfferedModes { get; init; }

    /// <summary>A size that the window refuses, even if it is among the offered modes.</summary>
    public Vector2Int? Refused { get; init; }

    public override bool SetSize(Vector2Int size, bool fullScreen)
    {
        if (size == Refused) return false;
        (this.size, isFullScreen) = (size, fullScreen);
        return true;
    }

    public override void Show() => Opened ??= (size, isFullScreen);

    public override nint FindFunction(string name) => inner.FindFunction(name);

    public override void Present() => inner.Present();

    public override void Dispose()
    {
        inner.Dispose();
        base.Dispose();
    }
}
