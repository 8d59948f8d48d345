using Engine;

namespace Vimbrel.Content;

/// <summary>Plays sounds when an object starts to move, while it moves, and when it stops.</summary>
public sealed class Creaking : Component
{
    public TransformPingable mover = null!;
    public ControlledAudioSource? opens;
    public ControlledAudioSource? closes;
    public ControlledAudioSource? runs;
    public ControlledAudioSource? rests;

    /// <summary>Seconds without movement sounds after a save has been loaded.</summary>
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

    /// <summary>
    /// After a save has been loaded, starts or stops the movement sound to match the object, without the sounds of starting and stopping.
    /// </summary>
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
