/*
 * Checks how ReferenceManager turns assets and scene objects into small numbers and back. Global
 * textures get negative identifiers and the objects of a scene's own table positive ones, while a
 * failed lookup gives 0 or null and a log entry. The log is compared in order, so the calls must
 * stay in their sequence.
 */
using System.Linq;
using Engine;
using QuenbyCore.Reference;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

public sealed class SavedReferenceTests
{
    [Fact]
    public void Saved_references_to_assets_and_scene_objects_are_resolved()
    {
        using var game = new SteppedGame();
        // 130 textures, so that index 128, the first one that doesn't fit, exists.
        var textures = Enumerable.Range(0, 130).Select(static number => (Texture)new Texture2D(1, 1) { Name = $"{number}" }).ToArray();
        ReferenceManager.GlobalReferences.textures = textures;
        var (door, tables) = game.Build(static () =>
        {
            var placed = new SceneObject("References").Add<ReferenceManager>();
            placed.Object.SetActive(false);
            var made = new SceneObject("Door");
            placed.sceneObjects = [null, made];
            return (made, placed);
        });

        // The identifier is -1 - index: 0 becomes -1 and 127 becomes -128, the lowest value of a
        // signed byte.
        Assert.Equal(-1, ReferenceManager.GetId(textures[0]));
        Assert.Equal(-128, ReferenceManager.GetId(textures[127]));
        Assert.Same(textures[127], ReferenceManager.GetTexture(-128));
        // Index 128 doesn't fit into the saved byte. This must be logged instead of saving the identifier of another texture.
        Assert.Equal(0, ReferenceManager.GetId(textures[128]));
        Assert.Equal(["Index 128 is not within id range", "texture: '128' was not found"], game.Log.Select(entry => entry.Message));

        // Scene objects count upwards from 1, so index 1 in the table has the identifier 2.
        Assert.Equal(2, ReferenceManager.GetId(door));
        Assert.Same(door, ReferenceManager.GetSceneObject(2, tables));
        Assert.Null(ReferenceManager.GetSceneObject(-5, door));
        Assert.Null(ReferenceManager.GetObject(1, door));
        Assert.Equal(["can not get local game object with id: -5", "objects is null"], game.Log.Skip(2).Select(entry => entry.Message));
    }
}
