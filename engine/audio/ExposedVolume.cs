using System;

namespace Engine;

/// <summary>The name under which a group's volume can be set, and the decibels at which it starts.</summary>
[Serializable]
public sealed class ExposedVolume
{
    public string name = "";
    public MixerGroup? group;
    public float decibels;
}
