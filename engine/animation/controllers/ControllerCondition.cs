using System;

namespace Engine;

/// <summary>A condition on a parameter that must be met for a transition.</summary>
[Serializable]
public sealed class ControllerCondition
{
    public string parameter = "";
    public ConditionTest test;
    public float value;
}
