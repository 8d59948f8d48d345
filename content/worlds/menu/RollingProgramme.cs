using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Scrolls the credits upwards, from the start whenever the page is opened.</summary>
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
        // The credits start half-way up the visible area, so that the first heading can be read immediately.
        ((RectTransform)Transform).AnchoredPosition = new Vector2(0f, t * (height + window * 0.5f) - window * 0.5f);
    }
}
