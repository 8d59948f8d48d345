using System.Collections.Concurrent;

namespace Engine;

/// <summary>The id of a shader property. Saves hold it, so it is a fixed hash of the name.</summary>
public readonly record struct ShaderProperty(int Id)
{
    private static readonly ConcurrentDictionary<int, string> Names = new();

    /// <summary>The id of a name. Keep it where a value is set in every frame.</summary>
    public static int Of(string name)
    {
        var id = NameHash.Of(name);
        if (Names.TryAdd(id, name) || Names[id] == name) return id;
        EngineLog.Error($"The shader properties {Names[id]} and {name} have the same id. Rename one of them.");
        return id;
    }

    /// <summary>The name behind an id, for messages.</summary>
    internal static string NameOf(int id) => Names.TryGetValue(id, out var name) ? name : "?";

    public static implicit operator ShaderProperty(int id) => new(id);
    public static implicit operator ShaderProperty(string name) => new(Of(name));
}
