using Engine;

namespace Vimbrel.Content;

/// <summary>The pictures of the album as they lie in the rooms, and as they hang once they are found.</summary>
public static class Photographs
{
    private const float Size = 0.9f, Hidden = 2f;

    /// <summary>One to find. It hums its note; taken up, it flies into the album and is gone for good. It may come up
    /// only when something happens, and travel with another thing.</summary>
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
        (looks.active, looks.searchChildren, looks.includeProjectors) = (true, true, true);
        flies.Opened.Then(Order.Switch(looks, false));
        return new Signal(used.activations)
            .Then(Order.To(picture), thing.Voice("Objective", Moment.Chime).Play, flies.Open, Order.Switch(rest, false));
    }

    /// <summary>A copy that hangs there as soon as the picture has been found, and can be looked at closely.</summary>
    /// <param name="scenery">The room.</param>
    /// <param name="type">The picture.</param>
    /// <param name="at">Its lower edge.</param>
    /// <param name="seenFrom">Where one stands to look at it, if it hangs out of reach.</param>
    public static SceneObject HangingPhotograph(this Scenery scenery, CollectibleType type, Vector3 at, Vector3? seenFrom = null)
    {
        var copy = Show(type, at, $"Copy {type}");
        var (used, picture) = Make(copy, type, "ACTION_EXAMINE", seenFrom - at);
        new Signal(used.activations).Then(Order.Switch(picture, true));
        return copy;
    }

    /// <summary>One that a draught carries along a line, swaying; at its end it is gone.</summary>
    internal static (SceneObject Picture, Order[] Drifts) Drifting(this Scenery scenery, string name, CollectibleType type, BezierLine way,
        float seconds)
    {
        var picture = Show(type, way.GetPosition(0f), name);
        Cast.Shade(picture, 0.4f);
        var sways = picture.Transform.GetChild(0).Object.Add<Swaying>();
        (sways.degrees, sways.way, sways.seconds) = (new Vector3(10f, 12f, 22f), new Vector3(0f, 0.12f, 0f), 1.7f);
        var draught = Machine.Part<BezierTravelPingable>(null, $"{name}'s draught");
        (draught.transformToMove, draught.bezierLine, draught.duration) =
            (picture.Add<QuenbyCore.Identifiable.ControlledTransform>(), way, seconds);
        var looks = picture.Add<RendererPingable>();
        (looks.active, looks.searchChildren, looks.includeProjectors) = (true, true, true);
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

    /// <summary>Only the picture itself.</summary>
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
