using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Adds doors and movable bridges.</summary>
public static class Passages
{
    private const float DoorWidth = 1.28f, DoorHeight = 1.92f;

    /// <summary>Adds a door with a frame, which opens away from the camera.</summary>
    public static Moving Door(this Scenery scenery, string name, Vector3 at, float degrees = 0f, Color? color = null)
    {
        var palette = scenery.Palette;
        var frame = new Card { Fineness = 0.6f }.Paint(palette.Wood);
        foreach (var x in (float[])[-0.72f, 0.72f]) frame.Block(x, 0f, 0f, 0.16f, 1.95f, 0.3f);
        frame.Block(0f, 1.95f, 0f, 1.7f, 0.16f, 0.34f);
        var holder = scenery.Place(name + " frame", frame, at, degrees);
        var leaf = new Card { Fineness = 0.6f };
        for (var i = 0; i < 4; i++)
            leaf.Paint(Color.Lerp(color ?? palette.Cloth, Color.White, 0.07f * (i % 2)))
                .Box(new Vector3(i * 0.32f, 0.02f, -0.04f), new Vector3(i * 0.32f + 0.31f, DoorHeight, 0.04f));
        leaf.Paint(palette.Gold).Block(1.1f, 0.85f, 0f, 0.08f, 0.12f, 0.2f);
        var hinge = scenery.Place(name, leaf, new Vector3(-DoorWidth / 2f, 0f, 0f), 0f, holder.Transform);
        Barriers.Shut(hinge, new Vector3(DoorWidth / 2f, DoorHeight / 2f, 0f), new Vector3(DoorWidth, DoorHeight, 0.16f));
        return new Moving(hinge, default, new Vector3(0f, -100f, 0f), 0.5f).Heard("Door", "Door");
    }

    /// <summary>
    /// Adds a plank bridge that stands upright until it is lowered in the direction of the given angle. The far bank can be lower by the
    /// given drop. A custom look must start at the base and point forwards.
    /// </summary>
    public static Moving Drawbridge(this Scenery scenery, string name, Vector3 foot, float degrees, float length, float width = 1.8f,
        Card? look = null, float drop = 0f)
    {
        var palette = scenery.Palette;
        var card = look ?? Planks(palette, MathF.Sqrt(length * length + drop * drop), width);
        var fallen = 86f + MathF.Atan2(drop, length) * 180f / MathF.PI;
        var turn = Quaternion.Euler(0f, degrees, 0f);
        var holder = new SceneObject(name + " foot") { Transform = { Position = foot, Rotation = turn } };
        var plank = scenery.Place(name, card, default, 0f, holder.Transform);
        plank.Transform.LocalRotation = Quaternion.Euler(-86f, 0f, 0f);

        var rails = scenery.Gap(name, foot, turn, length, width, drop);
        var bridge = new Moving(plank, default, new Vector3(fallen, 0f, 0f), 0.8f)
            .Ease(Interpolation.BounceEaseOut, Interpolation.QuadraticEaseInOut).Heard("CrankBack", "CrankClick", rests: "BlockStop")
            .Unbars(rails);
        bridge.Opened.Then(plank.AddManaged<ControllerVibrationPingable>().Thud());
        return bridge;
    }

    /// <summary>Adds a bridge that looks like a ruler and slides out of the near bank to the far one.</summary>
    public static Moving SlidingBridge(this Scenery scenery, string name, Vector3 near, Vector3 far, float width = 1.8f,
        float seconds = 2.5f)
    {
        var palette = scenery.Palette;
        var way = far - near;
        var length = way.Length + 0.1f;
        var turn = Quaternion.LookRotation(way);
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(palette.Gold, palette.Path, 0.4f))
            .Box(new Vector3(-width / 2f, -0.14f, 0f), new Vector3(width / 2f, -0.02f, length));
        card.Paint(palette.Wood);
        for (var z = 0.1f; z < length; z += 0.25f)
            card.Box(new Vector3(-width / 2f + 0.04f, -0.02f, z),
                new Vector3(-width / 2f + (z % 1f < 0.25f ? 0.5f : 0.28f), -0.008f, z + 0.05f));
        var holder = new SceneObject(name + " bank") { Transform = { Position = near, Rotation = turn } };
        var ruler = scenery.Place(name, card, Vector3.Back * length, 0f, holder.Transform);
        return new Moving(ruler, Vector3.Forward * length, there: seconds, back: 0.4f).Ease(Interpolation.Linear).Heard("BridgeOut")
            .Unbars(scenery.Gap(name, near, turn, way.Length, width, 0f));
    }

    /// <summary>
    /// Adds the ground of a movable bridge, and a rail at each end that blocks the hero until the bridge is in place. The ground always
    /// exists, because the hero's pathfinding needs it.
    /// </summary>
    private static SceneObject[] Gap(this Scenery scenery, string name, Vector3 foot, Quaternion turn, float length, float width,
        float drop)
    {
        var ahead = turn * Vector3.Forward;
        var floor = new SceneObject(name + " floor") { Layer = GameLayers.Surface, Transform = { Position = foot, Rotation = turn } };
        scenery.Crossing(floor, foot, foot + ahead * length + Vector3.Down * drop, width);
        var rails = new SceneObject[2];
        for (var i = 0; i < 2; i++)
        {
            rails[i] = new SceneObject(name + (i == 0 ? " near rail" : " far rail")) { Transform =
            {
                Position = foot + (i == 0 ? ahead * 0.15f : ahead * (length - 0.15f) + Vector3.Down * drop), Rotation = turn
            } };
            Barriers.Shut(rails[i], new Vector3(0f, 0.6f, 0f), new Vector3(width + 0.6f, 1.2f, 0.16f));
        }

        return rails;
    }

    private static Card Planks(Palette palette, float length, float width)
    {
        var card = new Card { Fineness = 0.5f };
        var planks = (int)(length / 0.28f);
        for (var i = 0; i < planks; i++)
        {
            float near = i * length / planks, far = (i + 0.92f) * length / planks;
            card.Paint(Color.Lerp(palette.Wood, palette.Path, 0.2f + 0.2f * (i % 3)))
                .Box(new Vector3(-width / 2f, -0.09f, near), new Vector3(width / 2f, 0.01f, far));
        }

        card.Paint(palette.Gold);
        foreach (var share in (float[])[0.25f, 0.8f])
            card.Box(new Vector3(-width / 2f - 0.05f, -0.14f, length * share),
                new Vector3(width / 2f + 0.05f, -0.08f, length * share + 0.1f));
        return card;
    }
}
