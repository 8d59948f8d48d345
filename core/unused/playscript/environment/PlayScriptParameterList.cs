using System;

namespace QuenbyCore.PlayScript;

/// <summary>The types of a member's parameters or of a call's arguments. Null is equivalent to an empty list.</summary>
public abstract class PlayScriptParameterList
{
    public abstract int Count { get; }
    public abstract PlayScriptValueType GetType(int index);

    public static int GetParameterCount(PlayScriptParameterList? list) => list?.Count ?? 0;

    /// <summary>Returns how many arguments must be converted to match the parameters, or null if they don't match.</summary>
    public static int? GetDistance(PlayScriptParameterList? assignee, PlayScriptParameterList? assigner)
    {
        var count = GetParameterCount(assignee);
        if (count != GetParameterCount(assigner)) return null;
        var distance = 0;
        for (var i = 0; i < count; i++)
        {
            PlayScriptValueType parameter = assignee!.GetType(i), argument = assigner!.GetType(i);
            if (parameter == argument) continue;
            if (!PlayScriptValueTypeUtility.IsAssignableFrom(parameter, argument)) return null;
            distance++;
        }

        return distance;
    }

    public static bool Equals(PlayScriptParameterList? a, PlayScriptParameterList? b)
    {
        var count = GetParameterCount(a);
        if (count != GetParameterCount(b)) return false;
        for (var i = 0; i < count; i++)
            if (a!.GetType(i) != b!.GetType(i)) return false;
        return true;
    }

    public static int GetHashCode(PlayScriptParameterList? list)
    {
        var hash = default(HashCode);
        for (var i = 0; i < GetParameterCount(list); i++) hash.Add(list!.GetType(i));
        return hash.ToHashCode();
    }
}
