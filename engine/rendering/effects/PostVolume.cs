using System.Collections.Generic;

namespace Engine;

/// <summary>Applies a profile to all cameras whose post layer includes this object's layer.</summary>
public sealed class PostVolume : Component
{
    private static readonly List<PostVolume> Active = [];

    [Serialized] private PostProfile? profile;

    static PostVolume() => CleanStart.Register(Active.Clear);

    public PostProfile? Profile
    {
        get => profile.OrNull();
        set => profile = value;
    }

    /// <summary>If two volumes set the same value, the higher priority wins.</summary>
    [field: Serialized] public float Priority { get; set; }

    protected internal override void OnEnabled() => Active.Add(this);

    protected internal override void OnDisabled() => Active.Remove(this);

    /// <summary>Adds all volumes on the given layers to the list, sorted by ascending priority.</summary>
    internal static void Collect(int layers, List<PostVolume> volumes)
    {
        foreach (var volume in Active)
        {
            if (volume.IsDestroyed || volume.Profile is null || (1 << volume.Object.Layer & layers) == 0) continue;
            var at = volumes.Count;
            while (at > 0 && volumes[at - 1].Priority > volume.Priority) at--;
            volumes.Insert(at, volume);
        }
    }
}
