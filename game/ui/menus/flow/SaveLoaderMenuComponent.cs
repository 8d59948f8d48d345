using System;
using Engine;
using QuenbyCore.Assets;

/// <summary>Continues the saved game. Visible only if the save specifies a valid entry point.</summary>
public sealed class SaveLoaderMenuComponent : MenuComponent
{
    /// <summary>Shows the name of the level in which the game continues.</summary>
    public TextElement? sceneNameText;

    public LoadMode loadMode;
    public ScreenFader.Settings fadeSettings = new();

    private SceneMapping? sceneMapping;

    public enum LoadMode
    {
        Scene = 0,
        EntryPoint = 1,
    }

    public bool ShouldSave { get; set; }

    public void Initialize() => SetButtonText();

    public override void SetButtonText()
    {
        base.SetButtonText();
        sceneMapping = SceneManager.QueuedEntryPoint is { } entryPoint ? FindMapping(entryPoint) : null;
        Object.SetActive(sceneMapping is not null);
        if (sceneMapping is null) return;
        sceneMapping.LoadAssetsAsync();
        if (!sceneNameText.Exists()) return;
        var scene = sceneMapping.ToSceneIdentifier();
        sceneNameText.Text = SceneManager.GetSceneName(scene) is { Length: > 0 } name
            ? LocalizationManager.Get(name) : $"Something went wrong at {scene}";
    }

    public override void OnButtonClick()
    {
        var isInteractable = IsInteractable;
        base.OnButtonClick();
        if (isInteractable) GoToScene();
    }

    public void GoToScene()
    {
        if (SceneManager.TryBegin(Way.Continue)) ScreenCover.Close(fadeSettings, StartScene);
    }

    public void StartScene()
    {
        if (loadMode == LoadMode.EntryPoint && SceneManager.QueuedEntryPoint is { } entryPoint)
            SceneManager.LoadScene(entryPoint, SceneManager.LoadMode.UseLoadscreen, ShouldSave);
        else if (sceneMapping is not null) SceneManager.LoadScene(sceneMapping, SceneManager.LoadMode.UseLoadscreen, ShouldSave);
    }

    private SceneMapping? FindMapping(SceneEntryPoint entryPoint)
    {
        try
        {
            return SceneManager.GetSceneMapping(entryPoint);
        }
        catch (ArgumentOutOfRangeException)
        {
            this.Error("The saved game can't be continued, because the level entrance {0} no longer exists.", entryPoint);
            return null;
        }
    }
}
