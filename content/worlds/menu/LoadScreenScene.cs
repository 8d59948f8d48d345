using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.Menu;

/// <summary>The loading screen: a book of maps on the attic's floor, lit by one lamp.</summary>
public sealed class LoadScreenScene() : Level(Palette.Dusk)
{
    public override string Name => nameof(SceneIdentifier.LoadScreen);

    protected override void Build(Scenery scenery)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.ClearColor = new Color(0.10f, 0.07f, 0.12f);

        var canvas = new SceneObject("Canvas", typeof(RectTransform)).Add<Canvas>();
        canvas.Order = CanvasOrder.LoadScreen;
        MenuParts.Area(canvas, "Floorboards").Picture(null).Sprite = MapPictures.Get("Floor");
        var hangs = MenuParts.Area(canvas, "Map");

        var screen = new SceneObject("Load screen").Add<LoadScreen>();
        screen.canvas = hangs;
        screen.maps = Maps.All;
        // The displayed progress waits at 0.9 until the path on the map is complete. The path must therefore be complete at 0.9, not only
        // at 1.
        screen.bezierAppearInterpolation = new ExtendedCurve(Curve.Linear(0f, 0f, 0.9f, 1f));
        screen.button = MakePrompt(canvas);
        AddSounds(screen);
    }

    /// <summary>
    /// Adds the sound of the unfolding page, and the load screen's version of the music of the world that is being loaded.
    /// </summary>
    private static void AddSounds(LoadScreen screen)
    {
        var audio = screen.Object.Add<LoadScreenAudio>();
        audio.ambientAudio = MenuSounds.Source(screen, "Page", Sounds.MenuOpen);
        var strings = audio.backgroundAudio = MenuSounds.Source(screen, "Strings", Sounds.Ways);
        strings.CachedAudioSource.Group = Mixing.Music;
        strings.Loop = true;
        var volume = strings.Object.Add<ControlledAudioSourceVolumeInterpolatee>();
        volume.controlledAudioSource = strings;
        audio.backgroundAudioInterpolator = strings.Tween(0.5f, 0.3f, volume);
    }

    private static LoadScreenContinueButton MakePrompt(Canvas canvas)
    {
        // The button that starts the loaded level is above the indicators for saving and loading.
        var prompt = MenuParts.Area(canvas, "Prompt").At(1f, 0f, 96f, 96f, new Vector2(-150f, 164f)).Object.Add<LoadScreenContinueButton>();
        prompt.Transform.LocalScale = new Vector3(1.6f, 1.6f, 1f);
        prompt.interpolator = prompt.Fade(0.25f, 0.12f);
        prompt.buttonAppearAudioClip = new ControlledAudioSourceClip { audioSource = MenuSounds.Source(prompt, "Ready", Sounds.MenuMove) };
        prompt.buttonDisappearAudioClip =
            new ControlledAudioSourceClip { audioSource = MenuSounds.Source(prompt, "Goes on", Sounds.MenuChoose) };
        (prompt.continueVibration, prompt.continueVibrationDuration) = (Rumbles.Touch, 0.15f);
        return prompt;
    }
}
