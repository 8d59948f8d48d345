using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The place that a level's camera looks at: where the hero is going, as far as the level wants to be seen.</summary>
public sealed class Gaze : Component
{
    public Camera eye = null!;
    public Transform hero = null!;

    /// <summary>The point on the ground ahead of him.</summary>
    public Transform ahead = null!;

    /// <summary>The view's middle stays between these two.</summary>
    public Vector3 from;
    public Vector3 to;

    /// <summary>However little the level wants to be seen: so far from the picture's middle, out of 1, the hero may be.</summary>
    public float margin;

    protected override void OnStart() => Look();

    /// <summary>It is older than the camera, so the camera finds it in its new place.</summary>
    protected override void OnAfterFrame() => Look();

    private void Look()
    {
        Vector3 at = hero.Position, middle = Vector3.Min(Vector3.Max(ahead.Position, from), to);
        float right = eye.OrthographicSize * eye.Aspect * margin, above = eye.OrthographicSize * margin;
        // Towards the picture's upper edge things lie farther away, or higher.
        var seen = eye.Transform.InverseTransformDirection(at - middle);
        middle.x += seen.x - Math.Clamp(seen.x, -right, right);
        middle.z += (seen.y - Math.Clamp(seen.y, -above, above)) / MathF.Sin(Angles.ToRadians(Views.Pitch));
        Transform.Position = middle;
    }
}
