/*
 * Builds the list that links scene names to scenes and keeps scene, entrance and world as text in
 * each mapping's metadata. Both overloads of Of start with Make and store values through Note.
 */
using System;
using System.Linq;
using QuenbyCore.Assets;
using QuenbyCore.Persistence;

namespace Vimbrel.Content;

/// <summary>The game's scene mappings: one for each entrance of a level, and one for each scene without entrances.</summary>
public static class SceneMappings
{
    /// <summary>
    /// Each read builds new mappings, so keep the array if identity matters.
    /// </summary>
    public static SceneMapping[] All =>
    [
        Of(SceneIdentifier.QuenbySplash), Of(SceneIdentifier.LoadScreen),
        .. Enum.GetValues<SceneEntryPoint>().Where(static entry => entry != SceneEntryPoint.Hub_DO_NOT_USE).Select(Of),
    ];

    public static SceneMapping Of(SceneIdentifier scene) => Make(scene.ToString(), scene);

    public static SceneMapping Of(SceneEntryPoint entry)
    {
        var mapping = Make(entry.ToString(), SceneManager.GetScene(entry));
        Note(mapping, SceneMappingExtensions.ENTRYPOINT, entry);
        // An entrance whose world is None gets no WORLD key at all, so readers must cope with its
        // absence.
        if (SceneManager.GetWorld(entry) is not World.None and var world) Note(mapping, SceneMappingExtensions.WORLD, world);
        return mapping;
    }

    private static SceneMapping Make(string name, SceneIdentifier scene)
    {
        var mapping = new SceneMapping(name, null) { Name = scene.ToString() };
        Note(mapping, SceneMappingExtensions.SCENE, scene);
        return mapping;
    }

    private static void Note(SceneMapping mapping, string key, Enum value) =>
        mapping.MetaData.Lookup[key] = MetadataBase.Data.Of(value.ToString());
}
