using Engine;

namespace Vimbrel.Content;

/// <summary>The sound of a falling or landing tooth. Only teeth near the hero are loud.</summary>
public sealed class ToothVoice : ControlledAudioSource
{
    /// <summary>Whether the teeth play the clips in turn, so that two teeth never play the same clip at once.</summary>
    public bool takesTurns;

    /// <summary>Horizontal distance from the hero within which a tooth is loud, in metres.</summary>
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
