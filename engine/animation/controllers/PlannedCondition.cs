namespace Engine;

/// <summary>A transition condition with its parameter resolved to an index.</summary>
internal readonly struct PlannedCondition(int parameter, ParameterKind kind, ConditionTest test, float value)
{
    /// <summary>Index of the trigger that the transition resets, or -1.</summary>
    public int UsedTrigger => kind == ParameterKind.Trigger && test == ConditionTest.IsTrue ? parameter : -1;

    public bool Holds(ParameterValues values)
    {
        var present = kind == ParameterKind.Float ? values.Float(parameter) : values[parameter];
        return test switch
        {
            ConditionTest.IsTrue => present != 0f,
            ConditionTest.IsFalse => present == 0f,
            ConditionTest.Above => present > value,
            ConditionTest.Below => present < value,
            ConditionTest.Equal => present == value,
            _ => present != value,
        };
    }
}
