using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Makes the companion fly to the nearest object that the hero can use, and look at it. Without such an object, the companion looks where
/// the hero looks.
/// </summary>
public sealed class Curiosity : Component
{
    private const float DegreesPerSecond = 300f;

    /// <summary>Distance in front of the hero at which the companion looks while there is no object to use, in metres.</summary>
    private const float Ahead = 4f;

    public CompanionNavigation navigation = null!;

    /// <summary>The companion's face, which rotates independently of the direction of flight.</summary>
    public Transform face = null!;

    private Interactable? interest;

    /// <summary>Runs after movement and animation, because both would change the rotation of the companion's face.</summary>
    protected override void OnAfterFrame()
    {
        var nearest = PlayerManager.Interact?.NearestInteractable.OrNull();
        if (!ReferenceEquals(nearest, interest) && nearest is not null) navigation.TrySetDestination(nearest.Transform.Position);
        interest = nearest;

        var matters = nearest?.Transform.Position ?? PlayerManager.Position + PlayerManager.Forward * Ahead;
        var way = (matters - face.Position) with { y = 0f };
        if (way.SqrLength < 0.01f) return;
        face.Rotation = Quaternion.RotateTowards(face.Rotation, Quaternion.LookRotation(way), DegreesPerSecond * Time.Delta);
    }
}
