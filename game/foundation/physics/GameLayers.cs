using Engine;

/// <summary>The game's own physics layers: what each is called and whom it meets. This file is the whole set-up.</summary>
public static class GameLayers
{
    public const int Player = 8;
    public const int CornerBlockers = 9;
    public const int Agent = 10;
    public const int Surface = 11;
    public const int LightMasks = 12;
    public const int BlockOrbs = 13;
    public const int PlayerCollidable = 14;
    public const int Orbs = 15;

    /// <summary>Drawn last: what shows what lies behind it.</summary>
    public const int Glass = 17;

    /// <summary>Whoever starts the game gives this to <see cref="Layers.Use"/>.</summary>
    public static LayerTable Table { get; } = new LayerTable()
        .Name(Player, nameof(Player))
        .Name(CornerBlockers, nameof(CornerBlockers))
        .Name(Agent, nameof(Agent))
        .Name(Surface, nameof(Surface))
        .Name(LightMasks, nameof(LightMasks))
        .Name(BlockOrbs, nameof(BlockOrbs))
        .Name(PlayerCollidable, nameof(PlayerCollidable))
        .Name(Orbs, nameof(Orbs))
        .Name(Glass, nameof(Glass))
        // The hero's probes use the mask of what his layer meets and must not find himself.
        .IgnoresItself(Player)
        // Pickups and player zones take every visitor for the player.
        .MeetsOnly(PlayerCollidable, Player)
        .MeetsOnly(Orbs, Player);
}
