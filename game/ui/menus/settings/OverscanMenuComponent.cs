/// <summary>How far the display keeps from the screen's edge; while it is selected, a frame shows where that is.</summary>
public sealed class OverscanMenuComponent : ConfigFloatMenuComponent
{
    protected override void OnFrame()
    {
        base.OnFrame();
        if (IngameUIManager.Exists && IngameUIManager.SafeZone?.safeZoneVisualizer is { IsDestroyed: false } frame)
            frame.Alpha = Highlighted ? 1f : 0f;
    }
}
