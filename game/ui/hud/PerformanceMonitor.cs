using System;
using System.Globalization;
using Engine;

/// <summary>Shows the frame rate, the duration of the slowest frame, and the memory use, for developers.</summary>
public sealed class PerformanceMonitor : Component
{
    private const float SecondsBetween = 0.5f;

    public TextElement text = null!;

    /// <summary>Shows the duration of the slowest frame. The bar is full at 1/60 of a second.</summary>
    public ValueBar? bar;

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
        if (bar.Exists())
        {
            const float width = 160f, height = 6f, edge = 20f;
            (bar.rect, bar.Value) = (new Rect(Display.Width - width - edge, edge, width, height), slowest * 60f);
        }

        Restart();
    }

    private void Restart() => (frames, seconds, slowest) = (0, 0f, 0f);
}
