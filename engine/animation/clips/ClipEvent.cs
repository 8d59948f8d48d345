using System;

namespace Engine;

/// <summary>
/// A call to the components on the animated object at a moment of a clip. The method takes nothing,
/// a whole number or enumeration, a float, a text, or this whole record.
/// </summary>
[Serializable]
public sealed class ClipEvent
{
    /// <summary>In seconds from the clip's start.</summary>
    public float time;

    public string method = "";
    public int number;
    public float value;
    public string text = "";
}
