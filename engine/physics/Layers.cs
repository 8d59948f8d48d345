using System;

namespace Engine;

/// <summary>The 32 layers: what each is called and which of them meet. This file is the whole set-up.</summary>
public static class Layers
{
    public const int Default = 0;
    public const int Player = 8;
    public const int CornerBlockers = 9;
    public const int Agent = 10;
    public const int Surface = 11;
    public const int LightMasks = 12;
    public const int BlockOrbs = 13;
    public const int PlayerCollidable = 14;
    public const int Orbs = 15;

    /// <summary>The walkable surface, which nothing meets and only its own rays find.</summary>
    public const int NonCollideable = 16;

    /// <summary>What a query looks at when the caller names no layers: all but the walkable surface.</summary>
    public const int Usual = ~(1 << NonCollideable);

    private static readonly string[] Names = new string[32];
    private static readonly int[] Meets = new int[32];

    static Layers()
    {
        CleanStart.Register(SetUp);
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

    /// <summary>Changes whether two layers meet; counts at once.</summary>
    public static void SetMeeting(int a, int b, bool meet)
    {
        Set(a, b, meet);
        ColliderStore.NoteAll();
    }

    private static void SetUp()
    {
        Array.Fill(Names, "");
        Array.Fill(Meets, ~0);
        Names[Default] = "Default";
        Names[Player] = "Player";
        Names[CornerBlockers] = "CornerBlockers";
        Names[Agent] = "Agent";
        Names[Surface] = "Surface";
        Names[LightMasks] = "LightMasks";
        Names[BlockOrbs] = "BlockOrbs";
        Names[PlayerCollidable] = "PlayerCollidable";
        Names[Orbs] = "Orbs";
        Names[NonCollideable] = "NonCollideable";

        // The hero's probes use the mask of what his layer meets and must not find himself.
        Set(Player, Player, false);
        // Pickups and player zones take every visitor for the player.
        MeetOnly(PlayerCollidable, 1 << Player);
        MeetOnly(Orbs, 1 << Player);
        MeetOnly(NonCollideable, 0);
    }

    private static void MeetOnly(int layer, int others)
    {
        for (var other = 0; other < 32; other++) Set(layer, other, (others & (1 << other)) != 0);
    }

    private static void Set(int a, int b, bool meet)
    {
        if (meet)
        {
            Meets[a] |= 1 << b;
            Meets[b] |= 1 << a;
        }
        else
        {
            Meets[a] &= ~(1 << b);
            Meets[b] &= ~(1 << a);
        }
    }
}
