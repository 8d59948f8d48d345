using Engine;

/// <summary>The icon that represents an object in a scene editor. Not shown in the running game.</summary>
public sealed class GizmoDraw : Component
{
    /// <summary>The file name of the icon.</summary>
    public string GizmoFileName = "";

    /// <summary>Height of the icon above the object.</summary>
    public float YOffset;
}
