namespace Vimbrel.Content;

/// <summary>How loud an ear finds a sound: on the whole, in its loudest tenth of a second, and how far its samples swing.</summary>
internal readonly record struct Loudness(float Average, float Loudest, float Peak)
{
    /// <summary>The loudest tenth of a second of a blow; all other effects are measured by it.</summary>
    public const float Blow = 0.16f;
}
