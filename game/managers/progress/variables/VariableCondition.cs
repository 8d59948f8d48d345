/*
 * Compares a story variable with a fixed byte. The variable is read from VariableManager at each
 * query, so the result follows later changes.
 */
using System;

/// <summary>A condition for the value of a story variable.</summary>
[Serializable]
public sealed class VariableCondition
{
    public Variable variable;
    public VariableComparison comparison;
    public byte value;

    public bool IsConditionSatisfied
    {
        get
        {
            var current = VariableManager.Get(variable);
            // With current 3 and value 3, IsLessThan fails but IsLessThanOrEqualTo holds. An
            // undefined comparison is never satisfied.
            return comparison switch
            {
                VariableComparison.IsEqualTo => current == value,
                VariableComparison.IsNotEqualTo => current != value,
                VariableComparison.IsLessThan => current < value,
                VariableComparison.IsGreaterThan => current > value,
                VariableComparison.IsLessThanOrEqualTo => current <= value,
                VariableComparison.IsGreaterThanOrEqualTo => current >= value,
                _ => false,
            };
        }
    }
}
