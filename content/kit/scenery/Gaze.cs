using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Moves the point at which the camera looks. The point is ahead of the moving hero, within the limits that the room sets.
/// </summary>
public sealed class Gaze : Component
{
    public Camera eye = null!;
    public Transform hero = null!;

    /// <summary>The point on the ground ahead of the hero.</summary>
    public Transform ahead = null!;

    /// <summary>One corner of the box in which the centre of the view stays. <see cref="to"/> is the opposite corner.</summary>
    public Vector3 from;
    public Vector3 to;

    /// <summary>
    /// Maximum distance of the hero from the centre of the view, as a fraction of half the view's size. The camera keeps to this distance
    /// even if it has to leave the room's limits.
    /// </summary>
    public float margin;

    protected override void OnStart() => Look();

    /// <summary>
    /// Runs before the camera controller, because this component is created first. The controller therefore uses the new position in the
    /// same frame.
    /// </summary>
    protected override void OnAfterFrame() => Look();

    private void Look()
    {
        Vector3 at = hero.Position, middle = Vector3.Min(Vector3.Max(ahead.Position, from), to);
        float right = eye.OrthographicSize * eye.Aspect * margin, above = eye.OrthographicSize * margin;
        // Measures how far the hero is from the centre of the image, to the right and upwards. A point appears further up if it is farther
        // away or higher.
        var seen = eye.Transform.InverseTransformDirection(at - middle);
        middle.x += seen.x - Math.Clamp(seen.x, -right, right);
        middle.z += (seen.y - Math.Clamp(seen.y, -above, above)) / MathF.Sin(Angles.ToRadians(Views.Pitch));
        Transform.Position = middle;
    }
}
