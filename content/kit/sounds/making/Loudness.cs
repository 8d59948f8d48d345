namespace Vimbrel.Content;

/// <summary>The perceived loudness of a sound: average, loudest tenth of a second, and the maximum amplitude.</summary>
internal readonly record struct Loudness(float Average, float Loudest, float Peak)
{
    /// <summary>Loudness of a sword hit in its loudest tenth of a second, the reference for all other effects.</summary>
    public const float Blow = 0.16f;
}
