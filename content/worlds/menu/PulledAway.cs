using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Moves, rotates and scales an object while a tween runs.</summary>
public sealed class PulledAway : Component, ITInterpolatee
{
    public Transform thing = null!;

    /// <summary>Distance that the object moves during the tween, and angles in degrees by which it rotates.</summary>
    public Vector3 way, turn;

    /// <summary>Scale at the end of the tween.</summary>
    public Vector3 size = Vector3.One;

    /// <summary>Whether the object is deactivated at the end of the tween, because it is out of view then.</summary>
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
