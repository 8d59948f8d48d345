namespace Engine;

/// <summary>A shader property's ID: a fixed hash of its name, because saves contain it.</summary>
public readonly record struct ShaderProperty(int Id)
{
    /// <summary>Returns the ID of a name. Store the ID if the value is set in every frame.</summary>
    public static int Of(string name)
    {
        var id = NameHash.Of(name);
        if (NameHash.NameOf(id) is var known && known != name)
            EngineLog.Error($"The shader properties {known} and {name} have the same hash. Rename one of them.");
        return id;
    }

    public static implicit operator ShaderProperty(int id) => new(id);
    public static implicit operator ShaderProperty(string name) => new(Of(name));
}
