using Engine;

namespace Vimbrel.Content;

/// <summary>Rotates a busy indicator while it is visible. Uses unscaled time, because the game may be paused.</summary>
public sealed class BusyWheel : Component
{
    private const float DegreesPerSecond = -120f;

    public CanvasGroup mark = null!;

    protected override void OnFrame()
    {
        // Doesn't rotate while invisible, because any movement redraws the whole canvas.
        if (mark.Alpha > 0f) Transform.LocalRotation *= Quaternion.AngleAxis(DegreesPerSecond * Time.UnscaledDelta, Vector3.Forward);
    }
}
