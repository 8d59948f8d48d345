using System.IO;
using Engine;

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

    /// <summary>Where one can walk, and what stands in the way.</summary>
    protected NavigationMeshBuilder Walkable { get; } = new() { Clearance = 0.3f };

    /// <summary>Makes the level with its walkable mesh.</summary>
    internal void BuildAll()
    {
        Build();
        try
        {
            new SceneObject("Walkable").Add<NavigationMesh>().Triangles = Walkable.Build();
        }
        catch (InvalidDataException error)
        {
            throw new InvalidDataException($"{Name}: {error.Message}", error);
        }
    }
}
