using Engine;

namespace Vimbrel.Content;

/// <summary>The sound of a falling or landing tooth. Only teeth near the hero are loud.</summary>
public sealed class ToothVoice : ControlledAudioSource
{
    /// <summary>Each tooth plays the next clip, so that no clip is heard twice at once.</summary>
    public bool takesTurns;

    /// <summary>Metres from the hero, along the ground.</summary>
    private const float Near = 2f;

    private static int turn;

    static ToothVoice() => CleanStart.Register(static () => turn = 0);

    public override void Play(PrioritizedAudioClip? clip)
    {
        var way = PlayerManager.PlayerExists ? Transform.Position - PlayerManager.Position : Vector3.Zero;
        Volume = (way with { y = 0f }).Length < Near ? 1f : 0.5f;
        base.Play(takesTurns ? prioritizedClips[++turn % prioritizedClips.Length] : clip);
    }
}
