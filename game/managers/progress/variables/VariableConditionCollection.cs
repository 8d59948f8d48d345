using System;

/// <summary>Conditions that have to hold together; none at all always do.</summary>
[Serializable]
public sealed class VariableConditionCollection(string name)
{
    public string name = name;
    public VariableCondition?[] conditions = [];

    public VariableConditionCollection() : this("Conditions")
    {
    }

    public bool AreConditionsSatisfied => Array.TrueForAll(conditions, static condition => condition?.IsConditionSatisfied != false);
}
