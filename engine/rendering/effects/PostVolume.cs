namespace Engine;

/// <summary>Brings a profile to all cameras whose post layer looks at this object's layer.</summary>
public sealed class PostVolume : Component
{
    [Serialized] private PostProfile? profile;

    public PostProfile? Profile
    {
        get => profile.OrNull();
        set => profile = value;
    }

    /// <summary>Where two volumes decide the same value, the higher priority wins.</summary>
    [field: Serialized] public float Priority { get; set; }
}
