using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests.Puzzles;

/// <summary>
/// A floor of cells of 1 m with blocks and walls, created from text rows with one character per cell. North is at the top.
/// </summary>
internal sealed class GridRoom
{
    public const int Layer = GameLayers.Surface;

    private readonly Level level = new();

    /// <summary>Creates the room. '#' is a wall, ' ' a hole, 'o' a block, 'O' a slider, '@' the hero and '.' an empty cell.</summary>
    public GridRoom(params string[] rows)
    {
        for (var row = 0; row < rows.Length; row++)
        {
            for (var column = 0; column < rows[row].Length; column++)
            {
                int x = column, y = rows.Length - 1 - row;
                var sign = rows[row][column];
                if (sign != ' ') AddBox("Floor", x, -0.5f, y);
                if (sign == '#') AddBox("Wall", x, 0.5f, y);
                else if (sign == 'o') Blocks.Add(Add<GridMoverPingable>(x, y));
                else if (sign == 'O') Blocks.Add(Add<GridSliderPingable>(x, y));
                else if (sign == '@') Hero = Level.Hero(new Vector3(x, 0f, y));
            }
        }

        Hero ??= Level.Hero(new Vector3(-20f, 0f, -20f));
        var body = Hero.Get<CharacterController>()!;
        (body.Radius, body.Height, body.Center) = (0.3f, 1.4f, new Vector3(0f, 0.7f, 0f));
    }

    public List<GridMoverPingable> Blocks { get; } = [];
    public Transform Hero { get; }
    public GridMoverPingable Block => Blocks[0];

    public static SceneObject AddBox(string name, float x, float height, float y)
    {
        var box = new SceneObject(name) { Layer = Layer, Transform = { Position = new Vector3(x, height, y) } };
        box.Add<BoxCollider>();
        return box;
    }

    private T Add<T>(int x, int y) where T : GridMoverPingable
    {
        var block = level.Place<T>($"Block {x} {y}", new Vector3(x, 0.5f, y));
        block.Object.Add<BoxCollider>();
        block.Object.Add<RigidBody>().IsKinematic = true;
        (block.x, block.y) = (x, y);
        block.groundLayers = 1 << Layer;
        if (block is not GridSliderPingable slider) return block;
        var pointer = level.Place<QuenbyCore.Identifiable.ControlledTransform>("Pointer");
        pointer.Transform.SetParent(slider.Transform, keepWorldPlacement: false);
        slider.directionTransform = pointer;
        return block;
    }
}
