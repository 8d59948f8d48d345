using Engine;

namespace Vimbrel.Content;

/// <summary>A thing is heard when it sets out, as long as it moves, and when it comes to rest.</summary>
public sealed class Creaking : Component
{
    public TransformPingable mover = null!;
    public ControlledAudioSource? opens;
    public ControlledAudioSource? closes;
    public ControlledAudioSource? runs;
    public ControlledAudioSource? rests;

    /// <summary>Seconds of play after a load in which things take their places silently.</summary>
    private const float Settling = 0.2f;

    private bool isMoving;
    private float loadedAt = float.NegativeInfinity;

    protected override void OnStart()
    {
        mover.OnMovementChanged += Hear;
        SaveManager.OnPostLoad += GoOn;
    }

    protected override void OnDestroyed()
    {
        mover.OnMovementChanged -= Hear;
        SaveManager.OnPostLoad -= GoOn;
    }

    /// <summary>A load puts it back without a word, in the middle of its way or at an end.</summary>
    private void GoOn()
    {
        loadedAt = Time.Now;
        if (isMoving == mover.IsMoving) return;
        isMoving = mover.IsMoving;
        if (isMoving) runs?.Play();
        else runs?.Stop();
    }

    private void Hear(bool moves)
    {
        if (moves && Time.Now - loadedAt < Settling) return;
        if (moves)
        {
            (mover.IsGoingForward ? opens : closes)?.Play();
            if (!isMoving) runs?.Play();
        }
        else if (isMoving)
        {
            runs?.Stop();
            rests?.Play();
        }

        isMoving = moves;
    }
}
