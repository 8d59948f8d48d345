using System;

namespace Engine;

/// <summary>
/// The names of a game's layers, and which of them collide: by default all, except for <see cref="Layers.NonCollideable"/>.
/// </summary>
public sealed class LayerTable
{
    private readonly string[] names = new string[32];
    private readonly int[] meets = new int[32];

    public LayerTable()
    {
        Array.Fill(names, "");
        Array.Fill(meets, ~0);
        Name(Layers.Default, "Default");
        Name(Layers.NonCollideable, "NonCollideable");
        MeetsOnly(Layers.NonCollideable);
    }

    internal ReadOnlySpan<string> Names => names;
    internal ReadOnlySpan<int> Meets => meets;

    public LayerTable Name(int layer, string name)
    {
        names[layer] = name;
        return this;
    }

    public LayerTable MeetsOnly(int layer, params ReadOnlySpan<int> others)
    {
        for (var other = 0; other < 32; other++) Set(layer, other, others.Contains(other));
        return this;
    }

    /// <summary>Makes the colliders of a layer pass through each other.</summary>
    public LayerTable IgnoresItself(int layer)
    {
        Set(layer, layer, false);
        return this;
    }

    private void Set(int a, int b, bool meet)
    {
        if (meet)
        {
            meets[a] |= 1 << b;
            meets[b] |= 1 << a;
        }
        else
        {
            meets[a] &= ~(1 << b);
            meets[b] &= ~(1 << a);
        }
    }
}
