using System;

namespace Engine;

/// <summary>A texture with a grid of images, of which a particle shows one at a time.</summary>
[Serializable]
public struct ParticleSheet
{
    public int columns;
    public int rows;

    /// <summary>Index of the first image that a particle shows.</summary>
    public ParticleNumber startFrame;

    /// <summary>How often a particle shows the complete image sequence during its life.</summary>
    public float cycles;
}
