using Engine;

/// <summary>Somebody who throws bombs, and may get them back.</summary>
public interface IProjectileSender
{
    /// <summary>Where a bomb that was struck back flies.</summary>
    Vector3 Position { get; }

    void InvokeReturningToSender();
    void InvokeReturnedToSender();
}
