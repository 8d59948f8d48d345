using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// Creates the templates of those managers that need assets or settings. The game finds each template by the class name of its manager.
/// </summary>
public static class Managers
{
    public static void Add(Workshop workshop)
    {
        var bundle = workshop.Keep("managers");
        Mixing.Add(bundle);
        var playOnce = bundle.AddTemplate(nameof(PlayOnceAudioSource),
            static () => new SceneObject(nameof(PlayOnceAudioSource)).Add<PlayOnceAudioSource>());
        bundle.AddTemplate(nameof(DeprecatedAudioManager), () => MakeSound(playOnce));
        bundle.AddTemplate(nameof(InputManager), MakeInput);
        var signs = workshop.MappingOf(ButtonSigns.Add(workshop));
        bundle.AddTemplate(nameof(IngameUIManager), static () => LevelDisplay.Make(isTouched: false));
        bundle.AddTemplate($"{nameof(IngameUIManager)}+{ManagerManager.MobileVariantName}",
            static () => LevelDisplay.Make(isTouched: true));
        bundle.AddTemplate(nameof(CollectibleManager), Album.Make);
        // The mapping of the bundle with the button icons is also stored as a resource. It is needed for the list of all bundles, which is
        // read before any bundle is opened.
        workshop.Resources.Add("Managers/ButtonHints", signs);
        bundle.AddTemplate($"{nameof(PersistentUIManager)}+{ManagerManager.MobileVariantName}", () => LastingDisplay.Make(signs));
        Progress.Add(workshop, bundle);
        bundle.AddTemplate(nameof(SceneManager), Transitions.MakeScenes);
        bundle.AddTemplate(nameof(ScreenFadeManager), Transitions.MakeCover);

        var managers = DataAsset.Create<ManagerManager>();
        managers.managerAssetBundles = [workshop.MappingOf(bundle)];
        workshop.Resources.Add("Managers/ManagerManager", managers);
    }

    /// <summary>
    /// Creates the input manager. The touch controls have a canvas of their own, below an object that shows and hides all of them.
    /// </summary>
    private static InputManager MakeInput()
    {
        var input = new SceneObject(nameof(InputManager)).Add<InputManager>();
        var touch = new SceneObject("Touch", typeof(RectTransform)).Add<TouchManager>();
        touch.Transform.SetParent(input.Transform, keepWorldPlacement: false);
        input.touchManager = touch;
        input.touchObjects = new SceneObject("Controls", typeof(RectTransform));
        input.touchObjects.Transform.SetParent(touch.Transform, keepWorldPlacement: false);
        ((RectTransform)input.touchObjects.Transform).Fill();
        TouchControls.Add(input.touchObjects.Transform);
        return input;
    }

    private static DeprecatedAudioManager MakeSound(PlayOnceAudioSource playOnce)
    {
        var sound = new SceneObject(nameof(DeprecatedAudioManager)).Add<DeprecatedAudioManager>();
        sound.mixer = Mixing.Mixer;
        sound.playOnceTemplate = playOnce;
        // Voices of the same priority may play at the same time.
        sound.playSameClipPriorities = true;
        var volumes = sound.Object.Add<AudioMixerVolumeController>();
        (volumes.Mixer, volumes.valueMapping) = (Mixing.Mixer, new ExtendedCurve(VolumeCurve()));
        sound.defaultSnapshotHolder = sound.Object.Add<AudioDefaultSnapshots>();

        // These defaults have the lowest priority, so that the settings of a level override them.
        var (calm, fight) = Moods.Add(sound.Object, Moment.Play, priority: 1000f);
        sound.defaultSnapshotHolder.worldDefaults = [calm, fight];
        return sound;
    }

    /// <summary>
    /// Creates the curve of the volume sliders. The perceived loudness is proportional to the position of the slider: half of it is 10 dB
    /// quieter.
    /// </summary>
    private static Curve VolumeCurve()
    {
        // The curve's values from 0 to 1 stand for -80 to 0 dB.
        const float halving = 10f / 80f;
        var keys = new List<CurveKey> { new(0f, 0f, outSlope: 10f) };
        foreach (var position in (float[])[0.1f, 0.2f, 0.4f, 0.7f, 1f])
        {
            var slope = halving / (MathF.Log(2f) * position);
            keys.Add(new CurveKey(position, 1f + halving * MathF.Log2(position), slope, slope));
        }

        return new Curve([.. keys]);
    }
}
