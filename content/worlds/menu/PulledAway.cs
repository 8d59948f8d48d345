using Engine;

namespace Vimbrel.Content;

/// <summary>Scenery that a tween pulls out of the picture. Once out, it sleeps.</summary>
public sealed class PulledAway : Component, ITInterpolatee
{
    /// <summary>What is pulled, and how far.</summary>
    public Transform thing = null!;
    public Vector3 way;

    private Vector3? place;

    public float T
    {
        get;
        set
        {
            field = value;
            thing.LocalPosition = (place ??= thing.LocalPosition) + way * value;
            thing.Object.SetActive(value < 1f);
        }
    }
}
