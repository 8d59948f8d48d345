using Engine;

/// <summary>The names of the game's physics layers, and which of them collide.</summary>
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

    /// <summary>Layer of transparent objects, which are drawn last.</summary>
    public const int Glass = 17;

    /// <summary>The layer table for <see cref="Layers.Use"/>, which is called when the program starts.</summary>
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
        // The hero's physics queries test all layers with which he collides. His own layer is excluded, so that the queries don't find the
        // hero himself.
        .IgnoresItself(Player)
        // Pickups and player zones take every object that touches them for the hero, so they may only collide with the hero's layer.
        .MeetsOnly(PlayerCollidable, Player)
        .MeetsOnly(Orbs, Player);
}
