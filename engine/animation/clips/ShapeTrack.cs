using System;

namespace Engine;

/// <summary>The animated weight of a blend shape of a skinned mesh, 0 to 100.</summary>
[Serializable]
public sealed class ShapeTrack
{
    /// <summary>Path of the object with the skinned renderer.</summary>
    public string path = "";

    public string shape = "";
    public Curve weight = new();
}
