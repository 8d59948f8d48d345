using Engine;

namespace Vimbrel.Content;

/// <summary>Adds album pictures to rooms, either to be collected or as copies on a wall.</summary>
public static class Photographs
{
    private const float Size = 0.9f, Hidden = 2f;

    /// <summary>
    /// Adds a picture that the hero can collect. It hums its note until he picks it up, and then flies into the album. It can be hidden
    /// until a signal is raised, and can move with a parent object.
    /// </summary>
    public static Signal Photograph(this Scenery scenery, CollectibleType type, Vector3 at, Signal? appearsWith = null,
        Vector3? comesFrom = null, Transform? under = null)
    {
        var way = -(comesFrom ?? Vector3.Down * Hidden);
        var thing = Show(type, appearsWith is null ? at : at - way, $"Picture {type}");
        thing.Transform.SetParent(under);
        appearsWith?.Opens(new Moving(thing, way, there: 1.5f));
        Cast.Shade(thing, 0.35f);
        var (used, picture) = Make(thing, type, "ACTION_PICK_UP");
        picture.pickUpAble = true;
        HummingPicture.Make(thing, type);

        var rest = thing.Add<UsePingable>();
        rest.useable = used;
        var flies = new Moving(thing.Transform.GetChild(0).Object, Vector3.Up * 6f, new Vector3(0f, 0f, 200f), 0.9f);
        var looks = thing.Add<RendererPingable>();
        looks.active = true;
        looks.searchChildren = true;
        looks.includeProjectors = true;
        flies.Opened.Then(Order.Switch(looks, false));
        return new Signal(used.activations)
            .Then(Order.To(picture), thing.Voice("Objective", Moment.Chime).Play, flies.Open, Order.Switch(rest, false));
    }

    /// <summary>Adds a copy of a picture, which appears once the hero has collected the picture. He can examine the copy closely.</summary>
    /// <param name="at">Position of the picture's lower edge.</param>
    /// <param name="seenFrom">Position from which the hero examines the picture if it hangs out of reach.</param>
    public static SceneObject HangingPhotograph(this Scenery scenery, CollectibleType type, Vector3 at, Vector3? seenFrom = null)
    {
        var copy = Show(type, at, $"Copy {type}");
        var (used, picture) = Make(copy, type, "ACTION_EXAMINE", seenFrom - at);
        new Signal(used.activations).Then(Order.Switch(picture, true));
        return copy;
    }

    /// <summary>Adds a picture that swings along a line in a draught and disappears at the end of the line.</summary>
    internal static (SceneObject Picture, Order[] Drifts) Drifting(this Scenery scenery, string name, CollectibleType type, BezierLine way,
        float seconds)
    {
        var picture = Show(type, way.GetPosition(0f), name);
        Cast.Shade(picture, 0.4f);
        var sways = picture.Transform.GetChild(0).Object.Add<Swaying>();
        sways.degrees = new Vector3(10f, 12f, 22f);
        sways.way = new Vector3(0f, 0.12f, 0f);
        sways.seconds = 1.7f;
        var draught = Machine.Part<BezierTravelPingable>(null, $"{name}'s draught");
        draught.transformToMove = picture.Add<QuenbyCore.Identifiable.ControlledTransform>();
        draught.bezierLine = way;
        draught.duration = seconds;
        var looks = picture.Add<RendererPingable>();
        looks.active = true;
        looks.searchChildren = true;
        looks.includeProjectors = true;
        return (picture, [picture.Voice("SwingHard").Play, Order.Play(draught, PlayDirection.Forward), Order.Switch(looks, false)
            .After(seconds)]);
    }

    private static (UseableRelay Used, CollectiblePingable Picture) Make(SceneObject thing, CollectibleType type, string use,
        Vector3? from = null)
    {
        var used = thing.Add<UseableRelay>();
        used.useType = UseType.Interact;
        var picture = thing.Add<CollectiblePingable>();
        (picture.collectible, picture.usable) = (type, used);
        picture.interactable = Starters.Reach(thing, from ?? new Vector3(0f, 0f, -0.6f), Album.Title(type), use);
        picture.interactable.walkBeforeInteract = InteractType.None;
        return (used, picture);
    }

    /// <summary>Creates only the visible part of a picture, which can be neither collected nor examined.</summary>
    internal static SceneObject Show(CollectibleType type, Vector3 at, string name)
    {
        var thing = new SceneObject(name) { Transform = { Position = at } };
        var shown = new SceneObject(name + " shown").Add<SpriteRenderer>();
        shown.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        (shown.Transform.LocalPosition, shown.Transform.LocalRotation) =
            (new Vector3(0f, Size * 0.55f, 0f), Quaternion.Euler(Views.Pitch * 0.7f, 0f, 0f));
        (shown.Sprite, shown.Size) = (Album.Drawing(type), new Vector2(Size, Size));
        return thing;
    }
}
