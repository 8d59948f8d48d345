using QuenbyCore.Identifiable;

/// <summary>Something that the level's signals tell the hero to do: a leap, a slide, a walk.</summary>
public interface IPlayerOrder : IIdentifiable
{
    /// <summary>Whether he can do it right now.</summary>
    bool CanBegin { get; }

    /// <param name="from">How much of it he has done already, 0 to 1: a save was made in its midst.</param>
    void Begin(float from);

    /// <summary>He won't do it, and whatever waits for him has to go on without him.</summary>
    void Refuse();
}
