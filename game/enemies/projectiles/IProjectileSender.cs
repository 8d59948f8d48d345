using Engine;

/// <summary>An object that throws bombs. The hero may hit them back to it.</summary>
public interface IProjectileSender
{
    /// <summary>The position to which a bomb flies when the hero hits it back.</summary>
    Vector3 Position { get; }

    void InvokeReturningToSender();
    void InvokeReturnedToSender();
}
