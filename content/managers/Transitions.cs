/*
 * Builds the scene manager, with its mappings and the text keys of the level names, and the
 * manager that fades the screen through a black image.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Creates the templates of the managers for scene transitions.</summary>
internal static class Transitions
{
    public static SceneManager MakeScenes()
    {
        var scenes = new SceneObject(nameof(SceneManager)).Add<SceneManager>();
        scenes.sceneMappings = SceneMappings.All;
        foreach (var field in typeof(SceneManager.SceneNames).GetFields())
        {
            // Some of the fields belong to levels that don't exist, because the third act has only three levels. These fields are skipped.
            const string prefix = "LOCALIZATION_";
            // The prefix is tested first, because slicing a shorter name would throw.
            if (!field.Name.StartsWith(prefix, StringComparison.Ordinal)
                || !Enum.TryParse<SceneIdentifier>(field.Name[prefix.Length..], out var level))
                continue;
            // Underscores are dropped from the level only: a field LOCALIZATION_A_B would get the
            // key SCENENAME_AB.
            field.SetValue(scenes.sceneNames, (Localization)$"SCENENAME_{level.ToString().Replace("_", "", StringComparison.Ordinal)}");
        }

        // Searches the stored array, since reading All again would give other instances than those
        // in the manager.
        scenes.loadScreen = Array.Find(scenes.sceneMappings, static mapping => mapping.ToSceneIdentifier() == SceneIdentifier.LoadScreen);
        return scenes;
    }

    public static ScreenFadeManager MakeCover()
    {
        var manager = new SceneObject(nameof(ScreenFadeManager), typeof(RectTransform)).Add<ScreenFadeManager>();
        manager.Object.Add<Canvas>().Order = CanvasOrder.Fader;
        // The cast below needs the RectTransform requested here.
        var image = new SceneObject("Cover", typeof(RectTransform)).Add<RawImage>();
        image.Transform.SetParent(manager.Transform, keepWorldPlacement: false);
        ((RectTransform)image.Transform).Fill();
        image.Color = Color.Black;
        var fader = manager.Object.Add<ScreenFader>();
        fader.image = image;
        fader.settings = manager.Object.FadesToBlack(0.6f);
        // Replaces a value in the settings made above, so it must come after them.
        fader.settings.fadeInDuration = 0.9f;
        return manager;
    }
}
