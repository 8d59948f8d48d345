using System;

namespace Engine;

/// <summary>A condition of a transition on a parameter.</summary>
[Serializable]
public sealed class ControllerCondition
{
    public string parameter = "";
    public ConditionTest test;
    public float value;
}
