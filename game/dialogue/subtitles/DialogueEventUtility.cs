using System;
using System.Collections.Generic;

public static class DialogueEventUtility
{
    private static readonly Dictionary<string, DialogueEvent> Names = MakeNames();

    public static bool TryParse(string name, out DialogueEvent dialogueEvent) => Names.TryGetValue(name, out dialogueEvent);

    private static Dictionary<string, DialogueEvent> MakeNames()
    {
        var names = new Dictionary<string, DialogueEvent>(StringComparer.Ordinal);
        foreach (var value in Enum.GetValues<DialogueEvent>()) names.Add(value.ToString(), value);
        return names;
    }
}
