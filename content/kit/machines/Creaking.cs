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

    private bool isMoving;

    protected override void OnStart() => mover.OnMovementChanged += Hear;

    protected override void OnDestroyed() => mover.OnMovementChanged -= Hear;

    private void Hear(bool moves)
    {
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
