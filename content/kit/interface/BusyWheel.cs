using Engine;

namespace Vimbrel.Content;

/// <summary>Turns while one sees it, in real time: the game may stand still.</summary>
public sealed class BusyWheel : Component
{
    private const float DegreesPerSecond = -120f;

    public CanvasGroup mark = null!;

    protected override void OnFrame()
    {
        // Whatever moves has its canvas painted anew.
        if (mark.Alpha > 0f) Transform.LocalRotation *= Quaternion.AngleAxis(DegreesPerSecond * Time.UnscaledDelta, Vector3.Forward);
    }
}
