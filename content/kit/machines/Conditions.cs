using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Lets the story's numbers, or several things that hold for a while, decide what happens.</summary>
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
        var (ask, isSo) = Ask(name, null, conditions);
        isSo.Then(orders);
        return ask;
    }

    /// <summary>A question to the story, which answers only if all of this is true.</summary>
    internal static (Order Ask, Signal IsSo) Ask(string name, Transform? holder, params VariableCondition[] conditions)
    {
        var relay = Machine.Part<VariablePingableRelay>(holder, name);
        relay.conditions.conditions = conditions;
        return (Order.To(relay), new Signal(relay.onPingSatisfied));
    }

    /// <summary>Tells when the first of them begins to hold, and when none holds any more.</summary>
    public static (Signal Begins, Signal Ends) AnyOf(this Scenery scenery, string name, params ReadOnlySpan<Signal> levels)
    {
        var any = Machine.Part<ActivatableRelay>(null, name);
        var none = Machine.Part<ActivatableRelay>(null, $"{name}: none");
        none.logic = Logic.NOR;
        foreach (var level in levels) level.Then(Order.Follow(any), Order.Follow(none));
        return (new Signal(any.targets), new Signal(none.targets));
    }
}
