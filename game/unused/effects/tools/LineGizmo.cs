using Engine;

/// <summary>Draws a line between two related objects for level designers.</summary>
public sealed class LineGizmo : Component
{
    public Color color = Color.White;
    public Transform? target;

    protected override void OnAfterFrame()
    {
        if (target.Exists()) DebugLines.Draw(Transform.Position, target.Position, color);
    }
}
