using System;

namespace Engine;

/// <summary>
/// The names of the 32 layers, and which of them collide. The engine defines two of them; the game defines the others with
/// <see cref="Use"/>.
/// </summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Layer of the walkable surface. It collides with no other, and only queries that include it find it.</summary>
    public const int NonCollideable = 16;

    /// <summary>The default layers of queries: all except the walkable surface.</summary>
    public const int Usual = ~(1 << NonCollideable);

    private static LayerTable table = new();

    /// <summary>Sets the names and collision rules of the game's layers until the program ends.</summary>
    public static void Use(LayerTable layers) => table = layers;

    /// <summary>Returns the layer with a name. If there is none, logs an error and returns -1.</summary>
    public static int Find(string name)
    {
        var layer = table.Names.IndexOf(name);
        if (layer < 0) EngineLog.Error($"Unknown layer: \"{name}\". Known layers: {string.Join(", ", Array.FindAll(
            table.Names.ToArray(), static known => !string.IsNullOrEmpty(known)))}.");
        return layer;
    }

    public static string NameOf(int layer) => table.Names[layer];

    public static LayerMask MaskOf(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
            if (Find(name) is >= 0 and var layer) mask |= 1 << layer;
        return mask;
    }

    /// <summary>Whether the two layers collide.</summary>
    public static bool Meet(int a, int b) => (table.Meets[a] & (1 << b)) != 0;

    /// <summary>Returns all layers that collide with a layer.</summary>
    public static LayerMask MetBy(int layer) => table.Meets[layer];
}
