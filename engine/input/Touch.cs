namespace Engine;

/// <summary>A finger on the screen. Positions are in pixels from the lower left corner.</summary>
public readonly record struct Touch(long Id, TouchPhase Phase, Vector2 Position, Vector2 Movement)
{
    public bool HasEnded => Phase is TouchPhase.Ended or TouchPhase.Canceled;
}
