/*
 * Builds a gate from a fixed frame and a grating that slides up between its posts. LiftGate
 * attaches the posts' colliders and the grating to the frame, so that position and angle apply to
 * all of them, and returns the grating's movement for the caller to trigger. Shut adds the plain
 * box collider that blocks the way.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds obstacles that a machine can open.</summary>
public static class Barriers
{
    /// <summary>Adds a grating between two posts. It blocks the path along z until it is raised.</summary>
    public static Moving LiftGate(this Scenery scenery, string name, Vector3 at, float degrees = 0f, float width = 2f, float height = 2.2f)
    {
        var palette = scenery.Palette;
        var half = width / 2f;
        var frame = new Card { Fineness = 0.6f };
        // Posts are 0.4 wide and centred 0.2 outside the opening, so their inner faces leave
        // exactly the given width free.
        foreach (var x in (float[])[-half - 0.2f, half + 0.2f])
            frame.Paint(palette.Stone).Block(x, 0f, 0f, 0.4f, height + 0.5f, 0.5f).Paint(palette.Roofs[0])
                .Block(x, height + 0.5f, 0f, 0.52f, 0.14f, 0.62f);
        frame.Paint(palette.Wood).Block(0f, height + 0.18f, 0f, width + 0.2f, 0.22f, 0.34f);
        var holder = scenery.Place(name + " frame", frame, at, degrees);
        foreach (var x in (float[])[-half - 0.2f, half + 0.2f])
        {
            var post = new SceneObject(name + (x < 0f ? " left post" : " right post"));
            post.Transform.SetParent(holder.Transform, keepWorldPlacement: false);
            post.Transform.LocalPosition = new Vector3(x, 0f, 0f);
            scenery.Solid(post, new Vector3(-0.2f, 0f, -0.25f), new Vector3(0.2f, height, 0.25f));
        }

        var bars = new Card { Fineness = 0.5f }.Paint(palette.Gold);
        // A width of 2 gives 2 / 0.34 = 5 gaps after truncation, thus 6 bars 0.4 apart. Narrow
        // gates still get 3 gaps.
        var count = Math.Max(3, (int)(width / 0.34f));
        for (var i = 0; i <= count; i++) bars.Block(-half + width * i / count, 0.02f, 0f, 0.08f, height, 0.08f);
        foreach (var y in (float[])[0.35f, height * 0.55f, height - 0.25f]) bars.Paint(palette.Cloth).Block(0f, y, 0f, width, 0.09f, 0.12f);
        var grating = scenery.Place(name, bars, default, 0f, holder.Transform);
        // The collider belongs to the grating, not the frame, so it rises with the bars and clears
        // the path.
        Shut(grating, new Vector3(0f, height / 2f, 0f), new Vector3(width, height, 0.3f));
        return new Moving(grating, Vector3.Up * (height - 0.1f), there: 1f, back: 0.5f).Heard("GateOpen", "BlockStop");
    }

    /// <summary>Adds a collider that nothing can pass.</summary>
    internal static BoxCollider Shut(SceneObject thing, Vector3 middle, Vector3 size)
    {
        var box = thing.Add<BoxCollider>();
        (box.Center, box.Size) = (middle, size);
        return box;
    }
}
