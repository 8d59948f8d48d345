using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using Engine;
using QuenbyCore.Reflection;

namespace QuenbyCore.Cheats;

/// <summary>Calls cheats by name, ignoring case.</summary>
public static class Cheats
{
    private static Dictionary<string, Cheat>? cheatObjects;

    static Cheats() => CleanStart.Register(static () => cheatObjects = null);

    public static IReadOnlyDictionary<string, Cheat> CheatObjects => cheatObjects ??= Read();

    public static IEnumerable<Cheat> GetCheats() => CheatObjects.Values;

    public static bool TryGetCheat(string name, [MaybeNullWhen(false)] out Cheat cheat) =>
        CheatObjects.TryGetValue(name.ToLowerInvariant(), out cheat);

    /// <summary>Returns false if the cheat doesn't exist or throws an exception.</summary>
    public static bool InvokeCheat(string name)
    {
        if (!TryGetCheat(name, out var cheat)) return false;
        try
        {
            cheat.Invoke();
            return true;
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, null);
            return false;
        }
    }

    /// <summary>Methods that don't exist are skipped; if two cheats have the same name, only the first is used.</summary>
    private static Dictionary<string, Cheat> Read()
    {
        var known = new Dictionary<string, Cheat>();
        foreach (var noted in Resources.Get<CheatData>(CheatData.DATA_RESOURCE_PATH)?.serializedMethods ?? [])
        {
            if (ReflectionUtility.GetType(noted.typeName ?? "")?.GetMethod(noted.methodName ?? "") is not { } method) continue;
            var name = string.IsNullOrEmpty(noted.cheatName) ? method.Name : noted.cheatName;
            known.TryAdd(name.ToLowerInvariant(), new Cheat(name, noted.category ?? "", method));
        }

        return known;
    }
}
