using System;

/// <summary>Conditions that must all be met. An empty collection counts as met.</summary>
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
