using System;

namespace Engine;

/// <summary>The 32 layers: what each is called and which of them meet. All but two belong to the game, which hands in its table.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Nothing meets it, and only rays that ask for it find it: the walkable surface.</summary>
    public const int NonCollideable = 16;

    /// <summary>What a query looks at when the caller names no layers: all but the walkable surface.</summary>
    public const int Usual = ~(1 << NonCollideable);

    private static LayerTable table = new();

    /// <summary>Takes over a game's layers, for as long as the program runs.</summary>
    public static void Use(LayerTable layers) => table = layers;

    /// <summary>A layer by its name; -1 and an entry in the log when there is none.</summary>
    public static int Find(string name)
    {
        var layer = table.Names.IndexOf(name);
        if (layer < 0) EngineLog.Error($"There is no layer \"{name}\".");
        return layer;
    }

    public static string NameOf(int layer) => table.Names[layer];

    /// <summary>The mask of the layers with these names.</summary>
    public static LayerMask MaskOf(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
            if (Find(name) is >= 0 and var layer) mask |= 1 << layer;
        return mask;
    }

    /// <summary>Whether colliders on the two layers touch each other.</summary>
    public static bool Meet(int a, int b) => (table.Meets[a] & (1 << b)) != 0;

    /// <summary>All layers that a layer meets.</summary>
    public static LayerMask MetBy(int layer) => table.Meets[layer];
}
