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

    private static readonly string[] Names = new string[32];
    private static readonly int[] Meets = new int[32];
    private static LayerTable table = new();

    static Layers()
    {
        CleanStart.Register(SetUp);
        SetUp();
    }

    /// <summary>Takes over a game's layers, for as long as the program runs.</summary>
    public static void Use(LayerTable layers)
    {
        table = layers;
        SetUp();
    }

    /// <summary>A layer by its name; -1 and an entry in the log when there is none.</summary>
    public static int Find(string name)
    {
        var layer = Array.IndexOf(Names, name);
        if (layer < 0) EngineLog.Error($"There is no layer \"{name}\".");
        return layer;
    }

    public static string NameOf(int layer) => Names[layer];

    /// <summary>The mask of the layers with these names.</summary>
    public static LayerMask MaskOf(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
            if (Find(name) is >= 0 and var layer) mask |= 1 << layer;
        return mask;
    }

    /// <summary>Whether colliders on the two layers touch each other.</summary>
    public static bool Meet(int a, int b) => (Meets[a] & (1 << b)) != 0;

    /// <summary>All layers that a layer meets.</summary>
    public static LayerMask MetBy(int layer) => Meets[layer];

    /// <summary>Changes whether two layers meet; counts at once, until the next game begins.</summary>
    public static void SetMeeting(int a, int b, bool meet)
    {
        Set(Meets, a, b, meet);
        ColliderStore.NoteAll();
    }

    internal static void Set(int[] meets, int a, int b, bool meet)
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

    private static void SetUp()
    {
        table.Names.CopyTo(Names);
        table.Meets.CopyTo(Meets);
    }
}
