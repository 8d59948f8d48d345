using System;

namespace Engine;

/// <summary>
/// An event of a clip that calls a method of the components on the animated object. The method has no parameter, or one of type int, enum,
/// float, string or <see cref="ClipEvent"/>.
/// </summary>
[Serializable]
public sealed class ClipEvent
{
    /// <summary>Seconds from the start of the clip.</summary>
    public float time;

    public string method = "";
    public int number;
    public float value;
    public string text = "";
}
