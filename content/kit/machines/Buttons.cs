/*
 * Adds two controls that the hero can use repeatedly: a button on a post and a handle on a cord.
 * Both pair a Starter, which notices the use, with a Moving part that it opens. The end of that
 * movement closes the part again, so it returns without another signal. Callers attach their own
 * orders to the returned Starter.
 */
using Engine;

namespace Vimbrel.Content;

/// <summary>What takes one hand, as often as one likes.</summary>
public static class Buttons
{
    /// <summary>A sewing button on a post. Pressed, it springs back.</summary>
    public static Starter Button(this Scenery scenery, string name, Vector3 at, float degrees = 0f)
    {
        // Height of the seat and of the collider; the wooden post ends 0.08 lower.
        const float high = 0.86f;
        var palette = scenery.Palette;
        var post = new Card { Fineness = 0.4f }.Paint(palette.Stone).Cone(8, 0.26f, 0.22f, 0f, 0.14f, 22.5f).Paint(palette.Wood)
            .Cone(8, 0.13f, 0.1f, 0.14f, high - 0.08f, 22.5f);
        var holder = scenery.Place(name, post, at, degrees);
        scenery.Solid(holder, new Vector3(-0.2f, 0f, -0.2f), new Vector3(0.2f, high, 0.2f));
        scenery.Light.Shade(at, 0.5f);

        // It leans towards whoever stands before it, and towards the viewer.
        var lean = holder.Below(name + " seat", new Vector3(0f, high, 0f)).Transform;
        lean.LocalRotation = Quaternion.Euler(-24f, 0f, 0f);
        // The pale disc starts at 0.071 and the holes at 0.076, just above the surfaces below
        // them, so that no two faces coincide.
        var button = new Card { Fineness = 0.3f }.Paint(palette.Gold).Cone(16, 0.3f, 0.3f, 0f, 0.07f)
            .Paint(Color.Lerp(palette.Gold, Color.White, 0.4f))
            .Cone(16, 0.22f, 0.22f, 0.071f, 0.075f).Paint(palette.Cloth);
        foreach (var (x, z) in ((float, float)[])[(-0.06f, -0.06f), (0.06f, -0.06f), (-0.06f, 0.06f), (0.06f, 0.06f)])
            button.At(x, 0.076f, z).Cone(6, 0.03f, 0.03f, 0f, 0.006f);
        // At(0f, 0f, 0f) undoes the offset of the last hole before the card is placed. As a child
        // of the leaning seat, the cap takes on its tilt.
        var cap = new Moving(scenery.Place(name + " cap", button.At(0f, 0f, 0f), default, 0f, lean), Vector3.Down * 0.06f, there: 0.06f,
            back: 0.2f);
        cap.Opened.Closes(cap);
        var pressed = Starters.OneHand(holder, UseType.Grab, 0.2f, "EMPTY", "ACTION_USE").Opens(cap);
        pressed.Begins.Then(holder.Voice("PlateDown").Play);
        return pressed;
    }

    /// <summary>A wooden handle that hangs on a cord from above. Pulled, it goes up again.</summary>
    public static Starter Handle(this Scenery scenery, string name, Vector3 at, float degrees = 0f)
    {
        const float high = 1.35f;
        var palette = scenery.Palette;
        var holder = new SceneObject(name) { Transform = { Position = at, Rotation = Quaternion.Euler(0f, degrees, 0f) } };
        scenery.Light.Shade(at, 0.35f);
        // The cord is on the same card as the grip, so both move together. It runs up to 14 above
        // the grip, so that its end stays high overhead.
        var card = new Card { Fineness = 0.6f }.Paint(Color.Lerp(palette.Path, Color.White, 0.3f)).Cone(5, 0.025f, 0.025f, 0.1f, 14f);
        card.Paint(palette.Gold).Block(0f, 0f, 0f, 0.42f, 0.1f, 0.1f).Paint(palette.Cloth).Block(-0.21f, -0.02f, 0f, 0.06f, 0.14f, 0.14f)
            .Block(0.21f, -0.02f, 0f, 0.06f, 0.14f, 0.14f).Paint(palette.Wood).Cone(6, 0.07f, 0.04f, 0.1f, 0.24f);
        var grip = new Moving(scenery.Place(name + " grip", card, Vector3.Up * high, 0f, holder.Transform), Vector3.Down * 0.35f,
            there: 0.18f,
            back: 0.6f);
        // Without this, the grip would stay down after the first pull.
        grip.Opened.Closes(grip);
        var pulled = Starters.OneHand(holder, UseType.InteractHigh, -0.1f, "EMPTY", "ACTION_PULL").Opens(grip);
        pulled.Begins.Then(holder.Voice("CrankClick").Play);
        return pulled;
    }
}
