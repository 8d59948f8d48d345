/*
 * Flips a dance animation flag on musical beats, so the spider alternates between two moves.
 * OnFrame waits for nextTime, flips the flag, then asks GetNextTime when to flip it again.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>A harmless spider that dances to the music.</summary>
public sealed class SpiderDance : Component
{
    /// <summary>Duration of a dance step without music, in seconds.</summary>
    private const float PlainStep = 1f;

    public ControlledAnimator controlledAnimator = null!;
    public float minimumDelay;

    private AnimatorParameterWrapper<SpiderAnimatorParameter> parameters = null!;
    private float nextTime;

    protected override void OnStart()
    {
        parameters = new AnimatorParameterWrapper<SpiderAnimatorParameter>(controlledAnimator);
        // Spiders that flip on the same beats keep their random starting difference, so a group
        // doesn't move in unison.
        parameters.SetBool(SpiderAnimatorParameter.DanceMove, SharedRandom.Value > 0.5f);
    }

    protected override void OnFrame()
    {
        if (DeprecatedAudioManager.DspTime < nextTime) return;
        parameters.SetBool(SpiderAnimatorParameter.DanceMove, !parameters.GetBool(SpiderAnimatorParameter.DanceMove));
        nextTime = (float)GetNextTime(0f);
    }

    private double GetNextTime(float offset)
    {
        var now = DeprecatedAudioManager.DspTime;
        var beat = DialogueManager.Instance.GetNextEventTime(DialogueEvent.SpiderlingEvent, now + Math.Max(minimumDelay, -offset));
        // Without a coming beat, an offset of 0 gives now + 1, so the dance goes on once per
        // second.
        return beat is { } time ? time + offset : now + Math.Max(offset, PlainStep);
    }
}
