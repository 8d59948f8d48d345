using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Scenery that a tween pulls to another place.</summary>
public sealed class PulledAway : Component, ITInterpolatee
{
    public Transform thing = null!;

    /// <summary>How far it is pulled, and by how many degrees it turns on the way.</summary>
    public Vector3 way, turn;

    /// <summary>Its size at the end.</summary>
    public Vector3 size = Vector3.One;

    /// <summary>Out of the picture it sleeps.</summary>
    public bool leaves;

    private (Vector3 At, Quaternion Turn)? place;

    public float T
    {
        get;
        set
        {
            field = value;
            var (at, turned) = place ??= (thing.LocalPosition, thing.LocalRotation);
            thing.LocalPosition = at + way * value;
            if (turn != default) thing.LocalRotation = turned * Quaternion.Euler(turn * value);
            thing.LocalScale = Vector3.Lerp(Vector3.One, size, value);
            if (leaves) thing.Object.SetActive(value < 1f);
        }
    }
}
