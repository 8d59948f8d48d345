using Engine;

/// <summary>The icon that stands for an object in an editor of scenes. A running game does not show it.</summary>
public sealed class GizmoDraw : Component
{
    /// <summary>The icon's file.</summary>
    public string GizmoFileName = "";

    /// <summary>How far above the object the icon hovers.</summary>
    public float YOffset;
}
