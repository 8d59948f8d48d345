using Engine;

namespace Vimbrel.Content.W02;

/// <summary>Shows ice cubes in the leaves of a tentacle until it is beaten, so that the player knows what he can win.</summary>
public sealed class HeldIce : Component
{
    private const float Size = 0.85f;

    /// <summary>
    /// Position of the ice relative to the tentacle's head, as seen from the camera: above and behind it, so that the mark that the hero
    /// has to hit stays visible.
    /// </summary>
    private static readonly Vector3 Above = Views.Rotation * new Vector3(0f, 0.5f, 0.4f);

    public Ratacle tentacle = null!;
    public SpriteRenderer picture = null!;

    public static void Place(Ratacle tentacle)
    {
        var held = tentacle.Object.Add<HeldIce>();
        held.tentacle = tentacle;
        held.picture = tentacle.Object.Below("Held ice").Add<SpriteRenderer>();
        (held.picture.Sprite, held.picture.Size) = (InterfacePictures.Get("Items/ICECUBES"), new Vector2(Size, Size));
    }

    /// <summary>Runs after the animation has moved the head.</summary>
    protected override void OnAfterFrame()
    {
        picture.Enabled = tentacle.setup.renderer.Enabled && tentacle.CurrentState != Ratacle.State.Dead;
        picture.Transform.SetPlacement(tentacle.setup.headCollider.Transform.Position + Above, Views.Rotation);
    }
}
