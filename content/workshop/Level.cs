using System.IO;

namespace Vimbrel.Content;

/// <summary>
/// Base class of all levels. The workshop finds each derived class, packs its level and assigns the identifiers by which saves refer to its
/// objects.
/// </summary>
public abstract class Level(Palette palette)
{
    /// <summary>The scene's name, such as "W00_L00" for world 0, level 0.</summary>
    public abstract string Name { get; }

    /// <summary>Creates everything in the level. All objects that are created during this call belong to it.</summary>
    protected abstract void Build(Scenery scenery);

    /// <summary>Creates the level including its baked light and navmesh.</summary>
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
