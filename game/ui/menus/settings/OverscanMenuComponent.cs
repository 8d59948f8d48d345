/// <summary>A slider for the distance between the HUD and the screen's edges, which a frame shows while the item is selected.</summary>
public sealed class OverscanMenuComponent : ConfigFloatMenuComponent
{
    protected override void OnFrame()
    {
        base.OnFrame();
        if (IngameUIManager.Exists && IngameUIManager.SafeZone?.safeZoneVisualizer is { IsDestroyed: false } frame)
            frame.Alpha = Highlighted ? 1f : 0f;
    }
}
