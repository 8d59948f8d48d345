using Engine;

/// <summary>What the different types of pings mean for counters.</summary>
internal static class CounterPing
{
    public static bool IsOne(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Int
        or PingParameterType.Reset or PingParameterType.VariableModification;

    /// <summary>Returns the value to which a ping sets the count, or null if the ping doesn't set it.</summary>
    public static int? NewCount(PingParameter parameter) => parameter.parameterType switch
    {
        PingParameterType.Int => parameter.intParameter,
        PingParameterType.Reset => 0,
        _ => null,
    };

    /// <summary>Returns the number that a ping adds to the count.</summary>
    public static int StepOf(Component counter, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.None) return 1;
        switch (parameter.variableModificationParameter)
        {
            case VariableModification.Increment:
                return 1;
            case VariableModification.Decrement:
                return -1;
            default:
                counter.Error("Unknown modification action");
                return 0;
        }
    }
}
