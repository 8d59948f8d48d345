using System;
using System.Collections.Generic;
using Engine;
using static ObjectiveData;

namespace Vimbrel.Content;

/// <summary>Sets the objectives that the HUD shows to the player.</summary>
public static class Objectives
{
    /// <summary>Seconds from the hero's arrival in a room until the room is visible. Texts aren't shown earlier.</summary>
    internal const float Curtain = 1f;

    /// <summary>For each text with a button icon, the input whose button the icon shows.</summary>
    private static readonly Dictionary<string, InputType> Buttons = new(StringComparer.Ordinal)
    {
        ["OBJECTIVE_W00_BOX"] = InputType.Move,
        ["OBJECTIVE_W00_CRANK"] = InputType.Interact,
        ["OBJECTIVE_W00_BOOK"] = InputType.Interact,
        ["OBJECTIVE_W00_THREADS"] = InputType.Attack,
        ["OBJECTIVE_W00_KNOB"] = InputType.Attack,
        ["OBJECTIVE_W00_DODGE"] = InputType.Dodge,
        ["OBJECTIVE_W00_ATTACK"] = InputType.Attack,
        ["OBJECTIVE_W00_FINISH"] = InputType.Attack,
        ["OBJECTIVE_W01_NEST"] = InputType.Attack,
        ["OBJECTIVE_W01_SNEEZE"] = InputType.Attack,
        ["OBJECTIVE_W00_CHARGE"] = InputType.Attack,
        ["OBJECTIVE_W02_REDBELL"] = InputType.Attack,
        ["OBJECTIVE_W03_GREATLAMP"] = InputType.Attack,
        ["OBJECTIVE_W03_UMBRELLA"] = InputType.Attack,
        ["OBJECTIVE_W03_TOAD"] = InputType.Attack,
        ["OBJECTIVE_W03_GREENBAR"] = InputType.Attack,
        ["OBJECTIVE_W03_SONG"] = InputType.Attack,
    };

    /// <summary>
    /// Creates the orders that set the next objective. A delayed announcement doesn't disturb players who continue on their own.
    /// </summary>
    /// <param name="progress">Position of the objective in the story. An objective that comes before the current one is ignored.</param>
    /// <param name="spokenAfter">Delay of the announcement in seconds. Until then, only the menus show the objective. With 0, it is
    /// announced as soon as the room is visible.</param>
    /// <returns>With a delay two orders, of which the first only sets the objective, and the second announces it.</returns>
    public static Order[] Objective(this Scenery scenery, Localization text, short progress, float spokenAfter = 0f)
    {
        var objective = Ask(text, progress);
        return spokenAfter > 0f ? [Order.Switch(objective, false), Order.Switch(objective, true).After(spokenAfter)]
            : [Order.Switch(objective, true).After(Curtain)];
    }

    /// <summary>Creates an order that shows a hint after the given number of seconds. Until then, the previous objective remains.</summary>
    public static Order Hint(this Scenery scenery, Localization text, short progress, float after) =>
        Order.Switch(Ask(text, progress), true).After(after);

    /// <summary>Creates an order that shows a hint once, unless one of the given signals has been sent before.</summary>
    public static Order HintUnless(this Scenery scenery, Localization text, short progress, params ReadOnlySpan<Signal> done)
    {
        var helps = Machine.Part<PingableRelay>(null, $"Hint {text}");
        new Signal(helps.targets).Then(scenery.Hint(text, progress, after: 0f), Order.Switch(helps, false));
        foreach (var signal in done) signal.Then(Order.Switch(helps, false));
        return Order.To(helps);
    }

    private static ObjectivePingable Ask(Localization text, short progress)
    {
        var objective = Machine.Part<ObjectivePingable>(null, $"Objective {text}");
        (objective.LOCALIZATION_objective, objective.progress) = (text, progress);
        objective.options.playerAction = Buttons.GetValueOrDefault(text);
        return objective;
    }
}
