using Engine;

namespace Vimbrel.Content;

/// <summary>The lamp looks at what matters: it flies ahead to what the hero could use, and else looks where he looks.</summary>
public sealed class Curiosity : Component
{
    private const float DegreesPerSecond = 300f;

    /// <summary>How far before the hero it looks while there is nothing to see.</summary>
    private const float Ahead = 4f;

    public CompanionNavigation navigation = null!;

    /// <summary>Turns on its own, however the lamp flies.</summary>
    public Transform face = null!;

    private Interactable? interest;

    /// <summary>After the lamp has flown on, and its animation has moved it.</summary>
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
