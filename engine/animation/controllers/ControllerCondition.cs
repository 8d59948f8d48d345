using System;

namespace Engine;

/// <summary>A test of one parameter that a transition waits for.</summary>
[Serializable]
public sealed class ControllerCondition
{
    public string parameter = "";
    public ConditionTest test;
    public float value;
}
