using System;
using Engine;

namespace Assets.Scripts.Configuration;

/// <summary>A named configuration, such as one for development and one for release.</summary>
[Serializable]
public sealed class Configuration
{
    [Serialized] private int uid;
    [Serialized] private string name = "";
    [Serialized] private string description = "";
    [Serialized] private bool isVisible;

    public int Uid
    {
        get => uid;
        set => uid = value;
    }

    public string Name
    {
        get => name;
        set => name = value;
    }

    public string Description
    {
        get => description;
        set => description = value;
    }

    /// <summary>Whether tools list the configuration.</summary>
    public bool IsVisible
    {
        get => isVisible;
        set => isVisible = value;
    }
}
