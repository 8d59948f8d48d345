using Engine;

/// <summary>The icon of an object in a scene editor. Not shown in the running game.</summary>
public sealed class GizmoDraw : Component
{
    public string GizmoFileName = "";

    public float YOffset;
}
