/*
 * Exposes a collider's state as one ColliderState value to read and replace.
 */
namespace QuenbyCore.Identifiable;

public interface IControlledCollider
{
    ColliderState GetColliderState();
    void SetColliderState(ColliderState colliderState);
}
