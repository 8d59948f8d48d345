using Engine;

/// <summary>Shows a text in the lower right corner of the screen.</summary>
public sealed class DebugLabel : Component
{
    public Color color = Color.White;
    public string text = "";

    protected override void OnImmediateDraw()
    {
        Immediate.Color = color;
        Immediate.LabelAtRight(new Rect(10f, Display.Height - 30f, Display.Width - 20f, 20f), text);
    }
}
