using Engine;

/// <summary>Shows makers of levels what belongs together.</summary>
public sealed class LineGizmo : Component
{
    public Color color = Color.White;
    public Transform? target;

    protected override void OnAfterFrame()
    {
        if (target.Exists()) DebugLines.Draw(Transform.Position, target.Position, color);
    }
}
