using Engine;

/// <summary>For a canvas of its own that belongs to the display: both are switched off together, for a photograph, say.</summary>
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
