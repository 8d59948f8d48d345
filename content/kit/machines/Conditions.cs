namespace Vimbrel.Content;

/// <summary>Lets the story's numbers decide what happens.</summary>
public static class Conditions
{
    public static VariableCondition Is(this Variable variable, byte value) => new()
    {
        variable = variable, comparison = VariableComparison.IsEqualTo, value = value
    };

    public static VariableCondition IsNot(this Variable variable, byte value) => new()
    {
        variable = variable, comparison = VariableComparison.IsNotEqualTo, value = value
    };

    /// <summary>Passes on what it is told only while all of this is true.</summary>
    /// <param name="scenery">The room.</param>
    /// <param name="name">The question, by which saves know it.</param>
    /// <param name="conditions">What has to be true.</param>
    /// <param name="orders">What follows then.</param>
    public static Order If(this Scenery scenery, string name, VariableCondition[] conditions, params Order[] orders)
    {
        var relay = Machine.Part<VariablePingableRelay>(null, name);
        relay.conditions.conditions = conditions;
        new Signal(relay.onPingSatisfied).Then(orders);
        return Order.To(relay);
    }
}
