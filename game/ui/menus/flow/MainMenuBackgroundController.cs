using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

/// <summary>Hangs the world in which the saved game waits behind the main menu.</summary>
public sealed class MainMenuBackgroundController : Component
{
    public Transform backgroundHolder = null!;
    public bool useWorldBackgrounds;
    public List<WorldBackground> backgrounds = [];

    /// <summary>Without a saved game, or for a world without a picture of its own.</summary>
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

    /// <summary>Fails when there is no such picture.</summary>
    public async Task SetBackground(BundleReference reference)
    {
        if (reference.GUID == shownAsset) return;
        var template = await reference.LoadMainAsset<SceneObject>()
            ?? throw new InvalidOperationException($"{reference.Path} holds no object.");
        if (!this.Exists()) return;
        // A save that was found late changes what lies behind the menu.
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
