using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds objects that can be pushed along grooves in the floor.</summary>
public static class Blocks
{
    /// <summary>Distance in metres between the hero and the side of the object that he grabs.</summary>
    private const float Reach = 0.42f;

    /// <summary>
    /// Adds a block that the hero pushes and pulls from cell to cell. A cell is as wide as the block. The card's origin is the centre of
    /// the block.
    /// </summary>
    public static Block Pushable(this Scenery scenery, string name, Card card, Vector3 at, Vector3 size, string title,
        BlockWays ways = BlockWays.All)
    {
        // The object's position in the grid is that of its centre, so it is half its height above the ground.
        var half = size * 0.5f;
        var thing = scenery.Place(name, card, at + Vector3.Up * half.y).SoundsLike(SubstanceType.Cardboard);
        thing.Add<BoxCollider>().Size = size - new Vector3(0.02f, 0f, 0.02f);
        thing.Add<RigidBody>().IsKinematic = true;
        var mover = thing.Add<GridMoverPingable>();
        mover.gridSize = size.x;
        mover.moveDuration = 0.36f * size.x;
        mover.groundLayers = 1 << GameLayers.Surface;

        var handle = thing.Add<GridMoverUseable>();
        handle.useType = UseType.Push;
        ReadOnlySpan<(string, Vector3)> sides = [("Left place", Vector3.Left), ("Right place", Vector3.Right), ("Near place", Vector3.Back),
            ("Far place", Vector3.Forward)];
        if (ways != BlockWays.All) sides = ways == BlockWays.Crosswise ? sides[..2] : sides[2..];
        var places = Starters.Reach(thing, PlaceAt(sides[0].Item2), title, "ACTION_PUSHPULL").interactNodesParent!;
        foreach (var (side, way) in sides[1..]) Starters.PlaceBefore(places, side, PlaceAt(way));

        var block = new Block(mover);
        var (slides, stops) = thing.Voice("BlockPush");
        block.Moves.Then(slides, stops.After(mover.moveDuration), thing.Voice("BlockStop").Play.After(mover.moveDuration));
        block.Sticks.Then(thing.Voice("PlateUp").Play);
        return block;

        Vector3 PlaceAt(Vector3 way) => Vector3.Scale(way, half + Vector3.One * Reach) + Vector3.Down * half.y;
    }
}
