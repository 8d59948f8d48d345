using System;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Plays a curve once, repeatedly, or back and forth. The owner must update and save it.</summary>
[Serializable]
public sealed class WrappedCurve
{
    /// <summary>Seconds from one end of the curve to the other.</summary>
    public float duration = 1f;

    public WrapMode wrapMode = WrapMode.Once;
    public ExtendedCurve curve = new();

    private float t;
    private bool isPlaying;

    public bool IsPlaying
    {
        get => isPlaying;
        set => isPlaying = value;
    }

    public float Speed => 1f / duration;

    public float T => curve.Get(wrapMode == WrapMode.PingPong ? 1f - MathF.Abs(1f - 2f * t) : t);

    public void Start()
    {
        t = 0f;
        isPlaying = true;
    }

    /// <summary>Advances the curve. Returns false if it isn't playing.</summary>
    public bool Update(float deltaTime) => isPlaying && UpdateByWrapMode(deltaTime);

    public bool UpdateByWrapMode(float deltaTime)
    {
        switch (wrapMode)
        {
            case WrapMode.Loop:
                t = (t + deltaTime / duration) % 1f;
                break;
            case WrapMode.PingPong:
                t = (t + deltaTime * 0.5f / duration) % 1f;
                break;
            default:
                t = MathUtility.MoveTowards(t, 1f, Speed, deltaTime);
                isPlaying = wrapMode == WrapMode.ClampForever || t < 1f;
                break;
        }

        return true;
    }

    public void SetState(IReader reader)
    {
        (isPlaying, var isAtEnd, var isNotZero) = reader.ReadFlags();
        t = reader.ReadUnlessEnd(isAtEnd, isNotZero);
    }

    public void GetState(IWriter writer)
    {
        writer.WriteFlags(isPlaying, t.IsEnd(), t != 0f);
        writer.WriteUnlessEnd(t);
    }
}
