/// <summary>
/// A slider for the distance between the HUD and the edges of the screen. A frame shows this distance while the item is selected.
/// </summary>
public sealed class OverscanMenuComponent : ConfigFloatMenuComponent
{
    protected override void OnFrame()
    {
        base.OnFrame();
        if (IngameUIManager.Exists && IngameUIManager.SafeZone?.safeZoneVisualizer is { IsDestroyed: false } frame)
            frame.Alpha = Highlighted ? 1f : 0f;
    }
}
