/*
 * Creates a menu's audio sources as children of its screen object and hands out clips that refer
 * to them. The constructor builds the shared clips through Clip and Source, and GiveTo assigns
 * them to an item according to its type. LetHear gives one volume slider a source of its own; it
 * has to run after GiveTo, which would otherwise put the shared sliding sound back.
 */
using System.Linq;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>The sounds of a menu's rows. All rows share the same sources, because only one row is used at a time.</summary>
internal sealed class MenuSounds
{
    private readonly ControlledAudioSourceClip forward;
    private readonly ControlledAudioSourceClip back;
    private readonly ControlledAudioSourceClip choose, slides, on, off;
    private readonly Component screen;

    public MenuSounds(Component screen)
    {
        // Clip reads this field, so it must be set before the first call to Clip below.
        this.screen = screen;
        // Both directions play from this one source; their clips differ only in the index, 1 for
        // forward and 2 for back.
        var moving = Source(screen, "Moving", Sounds.MenuMove);
        (forward, back) = (new ControlledAudioSourceClip { audioSource = moving, index = 1 },
            new ControlledAudioSourceClip { audioSource = moving, index = 2 });
        choose = Clip("Choosing", Sounds.MenuChoose);
        slides = Clip("Sliding", Sounds.Of("Slider"));
        (on, off) = (Clip("Switching on", Sounds.Of("ToggleOn")), Clip("Switching off", Sounds.Of("ToggleOff")));
        Back = Clip("Going back", Sounds.MenuBack);
    }

    public ControlledAudioSourceClip Back { get; }

    /// <summary>
    /// Overwrites selectAudio, so a special sound such as Back must be assigned after this call, as
    /// the menu's foot and dialog do.
    /// </summary>
    public void GiveTo(MenuComponent item)
    {
        item.navigateUpAudio = forward;
        item.navigateDownAudio = back;
        item.selectAudio = choose;
        switch (item)
        {
            case ConfigBoolMenuComponent toggle:
                toggle.toggleOnAudio = on;
                toggle.toggleOffAudio = off;
                // Removes the shared choosing sound set above, which leaves the toggle with its on
                // and off sounds.
                toggle.selectAudio = null;
                break;
            case SteppedMenuComponent choice:
                // Stepping right reuses the sound for moving up, and stepping left the one for
                // moving down.
                choice.selectorRight = forward;
                choice.selectorLeft = back;
                choice.selectAudio = null;
                break;
            case ConfigFloatMenuComponent slider:
                (slider.sliderChangedAudio, slider.selectAudio) = (slides, null);
                break;
        }
    }

    /// <summary>Plays sample clips at the chosen volume while a volume slider is selected.</summary>
    public void LetHear(ConfigFloatMenuComponent volume, MixerGroup group, params AudioClip[] clips)
    {
        // The group and sequence below are set on the source itself, so changing the shared one
        // would affect the other sliders too.
        var heard = Clip($"Heard for {volume.configName}", clips);
        heard.audioSource!.CachedAudioSource.Group = group;
        heard.audioSource.sequence = SequenceMode.UniqueRandom;
        volume.sliderChangedAudio = heard;
        volume.playAudioWhileHighlighted = true;
        volume.restAfterAudio = 0.8f;
    }

    private ControlledAudioSourceClip Clip(string name, AudioClip[] clips) => new() { audioSource = Source(screen, name, clips) };

    /// <summary>Creates an audio source that plays while the game is paused, at the volume of the sound effects.</summary>
    public static ControlledAudioSource Source(Component screen, string name, params AudioClip[] clips)
    {
        var source = new SceneObject(name).Add<ControlledAudioSource>();
        source.Transform.SetParent(screen.Transform, keepWorldPlacement: false);
        source.prioritizedClips = new PrioritizedAudioClipCollection([.. clips.Select(static clip => new PrioritizedAudioClip(clip, 0f))]);
        // This is only the initial group: LetHear replaces it with the one it is given.
        source.CachedAudioSource.Group = Mixing.Signs;
        source.Object.Add<IgnoreListenerPause>();
        return source;
    }
}
