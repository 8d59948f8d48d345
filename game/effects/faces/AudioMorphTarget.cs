using System;
using Engine;

/// <summary>One blend shape and how the music moves it.</summary>
[Serializable]
public sealed class AudioMorphTarget
{
    public string name = "Morph";

    /// <summary>Over the music's time in seconds.</summary>
    public Curve morphCurve = new();

    public int blendIndex;
    public ParticleSystem? particleSystem;
    [NotSerialized] public bool particleFired;
}
