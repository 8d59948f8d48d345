using System;
using System.Collections.Generic;
using Engine;
using static ObjectiveData;

namespace Vimbrel.Content;

/// <summary>What the player is asked to do next.</summary>
public static class Objectives
{
    /// <summary>Seconds until a room can be seen after one has come in. Nobody reads before.</summary>
    internal const float Curtain = 1f;

    /// <summary>The buttons that stand in the texts.</summary>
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
        ["OBJECTIVE_W00_CHARGE"] = InputType.Attack,
        ["OBJECTIVE_W03_GREATLAMP"] = InputType.Attack,
    };

    /// <summary>Says what to do next: at once, or only to whoever has not gone on by himself after so many seconds.</summary>
    /// <param name="scenery">The room.</param>
    /// <param name="text">The id of the words.</param>
    /// <param name="progress">Its place in the story, which never goes back: a late word about something that is done stays unsaid.</param>
    /// <param name="spokenAfter">Until then only whoever looks into a menu reads it.</param>
    public static Order[] Objective(this Scenery scenery, Localization text, short progress, float spokenAfter = 0f)
    {
        var objective = Ask(text, progress);
        return spokenAfter > 0f ? [Order.Switch(objective, false), Order.Switch(objective, true).After(spokenAfter)]
            : [Order.Switch(objective, true).After(Curtain)];
    }

    /// <summary>Helps whoever is still at it after so many seconds. Until then the objective before it stands.</summary>
    public static Order Hint(this Scenery scenery, Localization text, short progress, float after) =>
        Order.Switch(Ask(text, progress), true).After(after);

    private static ObjectivePingable Ask(Localization text, short progress)
    {
        var objective = Machine.Part<ObjectivePingable>(null, $"Objective {text}");
        (objective.LOCALIZATION_objective, objective.progress) = (text, progress);
        objective.options.playerAction = Buttons.GetValueOrDefault(text);
        return objective;
    }
}
