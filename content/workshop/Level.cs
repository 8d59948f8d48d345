namespace Vimbrel.Content;

/// <summary>
/// A level of the game. To add one, write one class that derives from this: the workshop finds it, packs it and gives its
/// things the numbers by which saves know them.
/// </summary>
public abstract class Level
{
    /// <summary>The scene's name, such as "W00_L00": world and number of the level.</summary>
    public abstract string Name { get; }

    /// <summary>Makes everything in the level; objects that appear meanwhile belong to it.</summary>
    public abstract void Build();
}
