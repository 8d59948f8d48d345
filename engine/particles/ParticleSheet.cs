using System;

namespace Engine;

/// <summary>A texture that holds several pictures in a grid, one shown at a time.</summary>
[Serializable]
public struct ParticleSheet
{
    public int columns;
    public int rows;

    /// <summary>The picture with which a particle starts.</summary>
    public ParticleNumber startFrame;

    /// <summary>How often a particle runs through all pictures in its life.</summary>
    public float cycles;
}
