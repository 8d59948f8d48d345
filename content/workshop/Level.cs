using System.IO;

namespace Vimbrel.Content;

/// <summary>
/// A level of the game. To add one, write one class that derives from this: the workshop finds it, packs it and gives its
/// things the numbers by which saves know them.
/// </summary>
public abstract class Level(Palette palette)
{
    /// <summary>The scene's name, such as "W00_L00": world and number of the level.</summary>
    public abstract string Name { get; }

    /// <summary>Makes everything in the level; objects that appear meanwhile belong to it.</summary>
    protected abstract void Build(Scenery scenery);

    /// <summary>Makes the level with its light and its walkable mesh.</summary>
    internal void BuildAll()
    {
        var scenery = new Scenery(palette);
        try
        {
            Build(scenery);
            scenery.Finish();
        }
        catch (InvalidDataException error)
        {
            throw new InvalidDataException($"{Name}: {error.Message}", error);
        }
    }
}
