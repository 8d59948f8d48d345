using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// A transition from one state, or from any state, to another. All its conditions must be met. The first possible transition is taken.
/// </summary>
[Serializable]
public sealed class ControllerTransition
{
    /// <summary>The full path of the target state or machine.</summary>
    public string target = "";

    /// <summary>Duration of the blend as a fraction of the source state's length.</summary>
    public float duration;

    public bool hasExitTime;

    /// <summary>Normalized time that the source state must have reached before the transition can start.</summary>
    public float exitTime;

    public List<ControllerCondition> conditions = [];

    /// <summary>The hash of the transition's name, which is generated when the controller is prepared for playback.</summary>
    public int NameHash { get; internal set; }

    /// <summary>
    /// Sets the duration of the blend as a fraction of the source state's length. Without this call, the state changes immediately.
    /// </summary>
    public ControllerTransition Over(float fraction)
    {
        duration = fraction;
        return this;
    }

    /// <summary>Requires that the source state has reached the given normalized time; 1 is its end.</summary>
    public ControllerTransition After(float normalizedTime)
    {
        hasExitTime = true;
        exitTime = normalizedTime;
        return this;
    }

    /// <summary>Requires a set trigger, or a bool with the given value.</summary>
    public ControllerTransition When(string parameter, bool value = true) =>
        Add(parameter, value ? ConditionTest.IsTrue : ConditionTest.IsFalse, 0f);

    public ControllerTransition WhenAbove(string parameter, float value) => Add(parameter, ConditionTest.Above, value);
    public ControllerTransition WhenBelow(string parameter, float value) => Add(parameter, ConditionTest.Below, value);
    public ControllerTransition WhenEqual(string parameter, int value) => Add(parameter, ConditionTest.Equal, value);
    public ControllerTransition WhenNotEqual(string parameter, int value) => Add(parameter, ConditionTest.NotEqual, value);

    private ControllerTransition Add(string parameter, ConditionTest test, float value)
    {
        conditions.Add(new ControllerCondition { parameter = parameter, test = test, value = value });
        return this;
    }
}
