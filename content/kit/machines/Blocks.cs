using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Things that are pushed along grooves in the floor.</summary>
public static class Blocks
{
    /// <summary>So far from a thing's side the hero takes hold of it.</summary>
    private const float Reach = 0.42f;

    /// <summary>A crate with a handle on each side. Its cells are as wide as itself, and lie where it stands.</summary>
    public static Block Crate(this Scenery scenery, string name, Vector3 at, float size = 1f)
    {
        var palette = scenery.Palette;
        var half = size / 2f;
        var card = new Card { Fineness = 0.5f }.Paint(palette.Wood)
            .Box(new Vector3(-half + 0.03f, -half, -half + 0.03f), new Vector3(half - 0.03f, half - 0.03f, half - 0.03f));
        card.Paint(Color.Lerp(palette.Wood, Color.Black, 0.3f));
        foreach (var side in (float[])[-1f, 1f])
        {
            foreach (var other in (float[])[-1f, 1f]) card.Block(side * (half - 0.06f), -half, other * (half - 0.06f), 0.12f, size, 0.12f);
            card.Block(side * (half - 0.06f), half - 0.08f, 0f, 0.12f, 0.09f, size)
                .Block(0f, half - 0.08f, side * (half - 0.06f), size, 0.09f, 0.12f);
        }

        // What one takes hold of is gold, as everywhere.
        card.Paint(palette.Gold);
        foreach (var side in (float[])[-1f, 1f])
            card.Block(side * half, 0f, 0f, 0.08f, 0.1f, size * 0.4f).Block(0f, 0f, side * half, size * 0.4f, 0.1f, 0.08f);

        return scenery.Pushable(name, card, at, new Vector3(size, size, size), "OBJECT_PUSHABLEBOX");
    }

    /// <summary>
    /// Anything else that stands on the ground and goes from cell to cell, each as wide as the thing. The card has its middle at half its
    /// height. </summary>
    public static Block Pushable(this Scenery scenery, string name, Card card, Vector3 at, Vector3 size, string title,
        BlockWays ways = BlockWays.All)
    {
        // Its middle lies on the grid's height.
        var half = size * 0.5f;
        var thing = scenery.Place(name, card, at + Vector3.Up * half.y);
        thing.Add<BoxCollider>().Size = size - new Vector3(0.02f, 0f, 0.02f);
        thing.Add<RigidBody>().IsKinematic = true;
        var mover = thing.Add<GridMoverPingable>();
        (mover.gridSize, mover.moveDuration, mover.groundLayers) = (size.x, 0.36f * size.x, 1 << GameLayers.Surface);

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

    /// <summary>Worn ground that shows where a crate can go; each cell has a stitch.</summary>
    public static void Groove(this Scenery scenery, string name, Vector3 from, Vector3 to, float size = 1f)
    {
        Vector3 low = Vector3.Min(from, to), high = Vector3.Max(from, to);
        var half = size / 2f;
        var dark = Color.Lerp(scenery.Palette.Ground, scenery.Palette.Wood, 0.55f);
        var card = new Card { Fineness = 0.5f }.Paint(dark)
            .Box(new Vector3(-half, 0f, -half), high - low + new Vector3(half, 0.012f, half));
        card.Paint(Color.Lerp(dark, Color.White, 0.3f));
        for (var x = 0f; x <= high.x - low.x + 0.01f; x += size)
            for (var z = 0f; z <= high.z - low.z + 0.01f; z += size)
                card.Box(new Vector3(x - 0.05f, 0.012f, z - 0.05f), new Vector3(x + 0.05f, 0.02f, z + 0.05f));
        scenery.Place(name, card, low);
    }

    /// <summary>A cell with a cross where a crate belongs.</summary>
    public static void Mark(this Scenery scenery, string name, Vector3 at, float size = 1f)
    {
        var card = new Card { Fineness = 0.5f }.Paint(scenery.Palette.Gold);
        var arm = size * 0.36f;
        foreach (var degrees in (float[])[45f, -45f])
            card.At(0f, 0.022f, 0f, degrees).Box(new Vector3(-arm, 0f, -0.06f), new Vector3(arm, 0.01f, 0.06f));
        scenery.Place(name, card, at);
    }
}
