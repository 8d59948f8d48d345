using Engine;

/// <summary>Hides a separate canvas together with the HUD, for example while the player takes a picture.</summary>
public sealed class ShownWithDisplay : Component
{
    private Canvas canvas = null!;

    protected override void OnStart()
    {
        canvas = Get<Canvas>()!;
        IngameUIManager.OnUIEnabled += Show;
        Show(IngameUIManager.UIEnabled);
    }

    private void Show(bool isShown) => canvas.Enabled = isShown;
}
