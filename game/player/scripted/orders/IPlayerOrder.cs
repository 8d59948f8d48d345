using QuenbyCore.Identifiable;

/// <summary>An action that the level's signals request from the hero, such as a jump, a slide or a walk.</summary>
public interface IPlayerOrder : IIdentifiable
{
    /// <summary>Whether the hero can start the action now.</summary>
    bool CanBegin { get; }

    /// <param name="from">The initial progress, 0 to 1. Above 0 if the game was saved during the action.</param>
    void Begin(float from);

    /// <summary>Called when the hero won't carry out the action, so that waiting objects can continue.</summary>
    void Refuse();
}
