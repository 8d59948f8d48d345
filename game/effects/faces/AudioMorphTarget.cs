using System;
using Engine;

/// <summary>A blend shape that moves to the music.</summary>
[Serializable]
public sealed class AudioMorphTarget
{
    public string name = "Morph";

    /// <summary>Weight of the blend shape (0 to 1) over the playback time of the music in seconds.</summary>
    public Curve morphCurve = new();

    public int blendIndex;
    public ParticleSystem? particleSystem;
    [NotSerialized] public bool particleFired;
}
