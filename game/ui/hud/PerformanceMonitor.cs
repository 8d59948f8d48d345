using System;
using System.Globalization;
using Engine;

/// <summary>Frames a second, the slowest frame, and memory: for developers.</summary>
public sealed class PerformanceMonitor : Component
{
    private const float SecondsBetween = 0.5f;

    public TextElement text = null!;

    private int frames;
    private float seconds;
    private float slowest;

    protected override void OnEnabled() => Restart();

    protected override void OnFrame()
    {
        frames++;
        seconds += Time.UnscaledDelta;
        slowest = Math.Max(slowest, Time.UnscaledDelta);
        if (seconds < SecondsBetween) return;
        text.Text = string.Create(CultureInfo.InvariantCulture,
            $"{frames / seconds:0} fps   {slowest * 1000f:0.0} ms   {Environment.WorkingSet >> 20} MB");
        Restart();
    }

    private void Restart() => (frames, seconds, slowest) = (0, 0f, 0f);
}
