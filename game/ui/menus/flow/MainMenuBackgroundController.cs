using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

/// <summary>Shows the world in which the saved game continues as the background of the main menu.</summary>
public sealed class MainMenuBackgroundController : Component
{
    public Transform backgroundHolder = null!;
    public bool useWorldBackgrounds;
    public List<WorldBackground> backgrounds = [];

    /// <summary>Used if there is no saved game or its world has no background.</summary>
    public BundleReference fallback = new();

    private SceneObject? shown;
    private string shownAsset = "";

    public Task SetBackground()
    {
        if (!useWorldBackgrounds) return Task.CompletedTask;
        var world = SceneManager.QueuedEntryPoint is { } entryPoint ? SceneManager.GetWorld(entryPoint) : World.None;
        foreach (var background in backgrounds)
            if (background.world == world && world != World.None) return SetBackground(background.reference);
        return SetBackground(fallback);
    }

    /// <summary>Loads and shows a background. Throws an exception if it doesn't exist.</summary>
    public async Task SetBackground(BundleReference reference)
    {
        if (reference.GUID == shownAsset) return;
        var template = await reference.LoadMainAsset<SceneObject>()
            ?? throw new InvalidOperationException($"The asset {reference.Path} doesn't exist or isn't a SceneObject.");
        if (!this.Exists()) return;
        // Removes the previous background, which may already be visible if the save was found late.
        shown.OrNull()?.Destroy();
        (shown, shownAsset) = (template.Copy(), reference.GUID);
        shown.Transform.SetParent(backgroundHolder);
        shown.SetActive(true);
    }

    [Serializable]
    public struct WorldBackground
    {
        public World world;
        public BundleReference reference;
    }
}
