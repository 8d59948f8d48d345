using System;
using Engine;

/// <summary>Audio source that can be found by its label. Of several with the same label, the last one created is used.</summary>
public sealed class LabeledControlledAudioSource : SubtitledAudioSource
{
    public ControlledAudioSourceLabel audioSourceName;

    private static readonly LabeledControlledAudioSource?[] LABELED_CONTROLLED_AUDIOSOURCES =
        new LabeledControlledAudioSource?[Enum.GetValues<ControlledAudioSourceLabel>().Length];

    static LabeledControlledAudioSource() => CleanStart.Register(static () => Array.Clear(LABELED_CONTROLLED_AUDIOSOURCES));

    public static LabeledControlledAudioSource? GetLabeledControlledAudioSource(ControlledAudioSourceLabel label) =>
        LABELED_CONTROLLED_AUDIOSOURCES[(int)label].OrNull();

    protected override void OnCreated()
    {
        base.OnCreated();
        LABELED_CONTROLLED_AUDIOSOURCES[(int)audioSourceName] = this;
    }
}
