using Engine;

namespace Vimbrel.Content;

/// <summary>Who or what comes to a room later. Until then it isn't there at all, and costs nothing.</summary>
public sealed class Guest : Component, IEnableable
{
    /// <summary>All that comes with it lies below this.</summary>
    public SceneObject luggage = null!;

    public bool IsActive
    {
        get => luggage.ActiveSelf;
        set => luggage.SetActive(value);
    }
}
