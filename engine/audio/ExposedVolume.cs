using System;

namespace Engine;

/// <summary>A name by which a group's volume can be set, with its initial value in decibels.</summary>
[Serializable]
public sealed class ExposedVolume
{
    public string name = "";
    public MixerGroup? group;
    public float decibels;
}
