using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Makes orders depend on story variables or on several signals.</summary>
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

    /// <summary>Creates an order that carries out other orders if all conditions are true.</summary>
    /// <param name="name">Name of the condition, by which saves identify it.</param>
    public static Order If(this Scenery scenery, string name, VariableCondition[] conditions, params Order[] orders)
    {
        var (ask, isSo) = Ask(name, null, conditions);
        isSo.Then(orders);
        return ask;
    }

    /// <summary>Creates an order that checks the conditions, and a signal that is raised if all of them are true at that moment.</summary>
    internal static (Order Ask, Signal IsSo) Ask(string name, Transform? holder, params VariableCondition[] conditions)
    {
        var relay = Machine.Part<VariablePingableRelay>(holder, name);
        relay.conditions.conditions = conditions;
        return (Order.To(relay), new Signal(relay.onPingSatisfied));
    }

    /// <summary>
    /// Combines several on/off signals. The first returned signal is on while at least one of them is on, the second while all are off.
    /// </summary>
    public static (Signal Begins, Signal Ends) AnyOf(this Scenery scenery, string name, params ReadOnlySpan<Signal> levels)
    {
        var any = Machine.Part<ActivatableRelay>(null, name);
        var none = Machine.Part<ActivatableRelay>(null, $"{name}: none");
        none.logic = Logic.NOR;
        foreach (var level in levels) level.Then(Order.Follow(any), Order.Follow(none));
        return (new Signal(any.targets), new Signal(none.targets));
    }
}
