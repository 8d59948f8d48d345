using System;
using System.Collections.Generic;
using TileLayout = PatternStepTileController.TileLayout;

/// <summary>The layouts of all puzzle floors in the game.</summary>
[Serializable]
public sealed class SavedTileLayouts : JSONResource
{
    public const string RESOURCE_PATH = "Misc/PatternStepTileLayoutCollection";

    public List<TileLayout> savedLayouts = [];

    /// <summary>Returns an empty collection if the layouts don't exist or can't be read.</summary>
    public static SavedTileLayouts Load()
    {
        try
        {
            if (LoadAsResource<SavedTileLayouts>(RESOURCE_PATH) is { } layouts) return layouts;
            Log.ErrorNoContext("The step tiles have no layout, because the resource {0} is missing.", RESOURCE_PATH);
        }
        catch (FormatException error)
        {
            Log.ErrorNoContext("The step tiles have no layout, because {0} can't be read: {1}", RESOURCE_PATH, error.Message);
        }

        return new SavedTileLayouts();
    }

    /// <summary>Removes path tiles outside the floor, so that the rest of a faulty layout can be used.</summary>
    public override void OnLoad(string path)
    {
        foreach (var layout in savedLayouts)
        {
            var outside = layout.glowPoints.RemoveAll(cell => !layout.Contains(cell.x, cell.y));
            if (outside > 0)
                Log.ErrorNoContext("{1} tiles of the layout \"{0}\" are outside its grid and are ignored.",
                    layout.name, outside);
        }
    }
}
