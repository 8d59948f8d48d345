using Engine;

namespace Vimbrel.Content;

/// <summary>Component for objects that appear in a room later. Until they appear, they are inactive and cost no time.</summary>
public sealed class Guest : Component, IEnableable
{
    /// <summary>The parent of all objects that appear together.</summary>
    public SceneObject luggage = null!;

    public bool IsActive
    {
        get => luggage.ActiveSelf;
        set => luggage.SetActive(value);
    }
}
