using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A way from one state, or from any, to another. All its conditions must hold; of several
/// ways the first open one is taken.</summary>
[Serializable]
public sealed class ControllerTransition
{
    /// <summary>The full path of the state or machine it leads to.</summary>
    public string target = "";

    /// <summary>How long the states blend, as a fraction of the source's length.</summary>
    public float duration;

    public bool hasExitTime;

    /// <summary>The normalised time that the source must have reached.</summary>
    public float exitTime;

    public List<ControllerCondition> conditions = [];

    /// <summary>The hash of the name that the loader gives to each transition.</summary>
    public int NameHash { get; internal set; }

    /// <summary>Blends over this fraction of the source's length; without this call the states change at once.</summary>
    public ControllerTransition Over(float fraction)
    {
        duration = fraction;
        return this;
    }

    /// <summary>Waits until the source has played this far: 1 is once through.</summary>
    public ControllerTransition After(float normalizedTime)
    {
        hasExitTime = true;
        exitTime = normalizedTime;
        return this;
    }

    /// <summary>Waits for a trigger, or for a bool to have this value.</summary>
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
