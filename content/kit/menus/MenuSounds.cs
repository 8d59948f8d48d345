using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>What the rows of a screen sound like. One source serves all of them, since only one thing is done at a time.</summary>
internal sealed class MenuSounds
{
    private readonly ControlledAudioSourceClip forward;
    private readonly ControlledAudioSourceClip back;
    private readonly ControlledAudioSourceClip choose;

    public MenuSounds(Component screen)
    {
        var moving = Source(screen, "Moving", Sounds.MenuMove);
        (forward, back) = (new ControlledAudioSourceClip { audioSource = moving, index = 1 },
            new ControlledAudioSourceClip { audioSource = moving, index = 2 });
        choose = new ControlledAudioSourceClip { audioSource = Source(screen, "Choosing", Sounds.MenuChoose) };
        Back = new ControlledAudioSourceClip { audioSource = Source(screen, "Going back", Sounds.MenuBack) };
    }

    public ControlledAudioSourceClip Back { get; }

    public void GiveTo(MenuComponent item)
    {
        (item.navigateUpAudio, item.navigateDownAudio, item.selectAudio) = (forward, back, choose);
        switch (item)
        {
            case ConfigBoolMenuComponent toggle:
                (toggle.toggleOnAudio, toggle.toggleOffAudio, toggle.selectAudio) = (forward, back, null);
                break;
            case ConfigEnumMenuComponent choice:
                (choice.selectorRight, choice.selectorLeft, choice.selectAudio) = (forward, back, null);
                break;
            case ConfigResolutionMenuComponent resolution:
                (resolution.selectorRight, resolution.selectorLeft, resolution.selectAudio) = (forward, back, null);
                break;
            case AspectRatioMenuComponent shape:
                (shape.selectorRight, shape.selectorLeft, shape.selectAudio) = (forward, back, null);
                break;
            case ConfigFloatMenuComponent slider:
                (slider.sliderChangedAudio, slider.selectAudio) = (forward, null);
                break;
        }
    }

    /// <summary>Heard while the game is paused, and as loud as all effects.</summary>
    public static ControlledAudioSource Source(Component screen, string name, params AudioClip[] clips)
    {
        var source = new SceneObject(name).Add<ControlledAudioSource>();
        source.Transform.SetParent(screen.Transform, keepWorldPlacement: false);
        source.prioritizedClips = new PrioritizedAudioClipCollection([.. clips.Select(static clip => new PrioritizedAudioClip(clip, 0f))]);
        source.CachedAudioSource.Group = Mixing.Signs;
        source.ignoreListenerPauseOnStart = true;
        return source;
    }
}
