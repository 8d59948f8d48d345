using Engine;

namespace Vimbrel.Content;

/// <summary>Keeps objects that appear in a room later inactive until then, so that they cost no time.</summary>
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
