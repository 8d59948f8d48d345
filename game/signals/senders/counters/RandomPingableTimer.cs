using Engine;

/// <summary>A timer that waits a new while after each signal: rain that drips, a clock that stumbles.</summary>
public sealed class RandomPingableTimer : PingableTimer
{
    public float minTime;
    public float maxTime;

    public override void Tick() => SetDelay(SharedRandom.Range(minTime, maxTime));
}
