using Engine;

/// <summary>A timer with random intervals, for example for dripping water.</summary>
public sealed class RandomPingableTimer : PingableTimer
{
    public float minTime;
    public float maxTime;

    public override void Tick() => SetDelay(SharedRandom.Range(minTime, maxTime));
}
