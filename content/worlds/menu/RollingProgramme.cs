using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Rolls a list of names from below its window to above it, and begins again whenever it is opened.</summary>
public sealed class RollingProgramme : Component
{
    public float seconds = 40f;
    public float height;
    public float window;

    private float t;

    protected override void OnEnabled() => Roll(0f);
    protected override void OnFrame() => Roll((t + Time.UnscaledDelta / seconds) % 1f);

    private void Roll(float to)
    {
        t = to;
        // The first heading can be read at once.
        ((RectTransform)Transform).AnchoredPosition = new Vector2(0f, t * (height + window * 0.5f) - window * 0.5f);
    }
}
