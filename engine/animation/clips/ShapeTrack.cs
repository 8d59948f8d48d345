using System;

namespace Engine;

/// <summary>How a clip moves one blend shape of a skinned mesh; 100 is the full shape.</summary>
[Serializable]
public sealed class ShapeTrack
{
    /// <summary>The path of the object with the skinned renderer.</summary>
    public string path = "";

    public string shape = "";
    public Curve weight = new();
}
