/*
 * Redirects the position and rotation of the base walk to PlayerManager, so that moves made
 * through it act on the hero.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Makes the hero walk by the steps of his animation. His position is saved elsewhere.</summary>
public sealed class PlayerAnimationWalk : NpcAnimationWalk
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    public override Vector3 Offset => Vector3.Up * PlayerManager.SkinWidth;

    public override Vector3 Position
    {
        get => PlayerManager.Position;
        set => PlayerManager.Position = value;
    }

    public override Quaternion Rotation
    {
        get => PlayerManager.Rotation;
        set => PlayerManager.Rotation = value;
    }

    /// <summary>
    /// Reads nothing because GetState writes nothing; a value added to one must be added to the
    /// other in the same order.
    /// </summary>
    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
