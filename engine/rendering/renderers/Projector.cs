namespace Engine;

/// <summary>Throws its material ahead onto every surface in its volume: shadows, marks, spots of light.</summary>
public sealed class Projector : Component
{
    [Serialized] private Material? material;

    /// <summary>The very material that was assigned.</summary>
    public Material? Material
    {
        get => material.OrNull();
        set => material = value;
    }

    [field: Serialized] public float Near { get; set; } = 0.1f;
    [field: Serialized] public float Far { get; set; } = 10f;

    /// <summary>The full angle from bottom to top in degrees.</summary>
    [field: Serialized] public float FieldOfView { get; set; } = 60f;

    [field: Serialized] public float AspectRatio { get; set; } = 1f;
    [field: Serialized] public bool Orthographic { get; set; } = true;

    /// <summary>Half the height of the volume; 0 draws nothing.</summary>
    [field: Serialized] public float OrthographicSize { get; set; } = 1f;

    /// <summary>A bit for each layer that is left alone.</summary>
    [field: Serialized] public int IgnoredLayers { get; set; }
}
