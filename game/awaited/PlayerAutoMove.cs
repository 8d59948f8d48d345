using Engine;
using QuenbyCore.Identifiable;

public sealed class PlayerAutoMove : Component
{
    public interface IPlayerAutoMoveCallbackHandler : IIdentifiable
    {
        void AutoMoveFinished(bool success);
    }

    public readonly record struct PathNode(Vector3 Position, Quaternion Rotation);

    public void TravelPath(IIdentifiable? sender, Transform[] path, float speed = 1f, float celleration = 0.8f, float rotationSpeed = 200f,
        IPlayerAutoMoveCallbackHandler? callbackHandler = null)
    {
    }

    public void TravelToDestination(IIdentifiable? sender, PathNode destination, float speed = 1f, float celleration = 0.8f, float rotationSpeed = 200f,
        IPlayerAutoMoveCallbackHandler? callbackHandler = null)
    {
    }

    public void ClearPath()
    {
    }
}
