using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Adds plates, levers, cranks and invisible triggers.</summary>
public static class Starters
{
    /// <summary>Distance in metres between the hero's position and the front of the object that he uses.</summary>
    internal const float ArmsLength = 0.62f;

    /// <summary>Adds a pressure plate, which sinks while the hero stands on it.</summary>
    public static Starter Plate(this Scenery scenery, string name, Vector3 at, float size = 1.2f)
    {
        var palette = scenery.Palette;
        var half = size / 2f;
        var frame = new Card { Fineness = 0.5f };
        foreach (var side in (float[])[-1f, 1f])
        {
            frame.Paint(palette.Stone).Block(side * (half + 0.06f), 0f, 0f, 0.12f, 0.05f, size + 0.24f);
            frame.Block(0f, 0f, side * (half + 0.06f), size, 0.05f, 0.12f);
        }

        var holder = scenery.Place(name, frame, at);
        var card = new Card { Fineness = 0.4f }.Paint(palette.Gold).Box(new Vector3(-half, -0.05f, -half), new Vector3(half, 0.09f, half));
        card.Paint(palette.Cloth).At(0f, 0.095f, 0f)
            .Box(new Vector3(-half * 0.55f, 0f, -half * 0.55f), new Vector3(half * 0.55f, 0.012f, half * 0.55f));
        var leaf = new Moving(scenery.Place(name + " leaf", card, default, 0f, holder.Transform), Vector3.Down * 0.08f, there: 0.12f,
            back: 0.3f).Heard("PlateDown", "PlateUp");

        var (comes, goes) = Zone(holder, new Vector3(size, 1.6f, size));
        var plate = new Starter(holder, comes.activations, goes.activations, Order.Switch(comes, true), Order.Switch(comes, false));
        return plate.Holds(leaf);
    }

    /// <summary>Adds an invisible trigger that is on while the hero is inside the given area.</summary>
    public static Starter Area(this Scenery scenery, string name, Vector3 low, Vector3 high)
    {
        var holder = new SceneObject(name) { Transform = { Position = Vector3.Lerp(low, high, 0.5f) with { y = low.y } } };
        var (comes, goes) = Zone(holder, high - low);
        return new Starter(holder, comes.activations, goes.activations, Order.Switch(comes, true), Order.Switch(comes, false));
    }

    /// <summary>Adds a lever that can be pulled once. The hero uses it from the front.</summary>
    public static Starter Lever(this Scenery scenery, string name, Vector3 at, float degrees = 0f)
    {
        var palette = scenery.Palette;
        var foot = new Card { Fineness = 0.4f }.Paint(palette.Stone).Block(0f, 0f, 0f, 0.5f, 0.16f, 0.4f).Paint(palette.Wood)
            .Block(-0.12f, 0.16f, 0f, 0.08f, 0.22f, 0.3f).Block(0.12f, 0.16f, 0f, 0.08f, 0.22f, 0.3f);
        var holder = scenery.Place(name, foot, at, degrees);
        scenery.Solid(holder, new Vector3(-0.25f, 0f, -0.2f), new Vector3(0.25f, 1f, 0.2f));
        var arm = new Card { Fineness = 0.4f }.Paint(palette.Gold).Block(0f, 0f, 0f, 0.08f, 0.85f, 0.08f).Paint(palette.Cloth)
            .Block(0f, 0.82f, 0f, 0.18f, 0.18f, 0.18f);
        var moving = scenery.Place(name + " arm", arm, new Vector3(0f, 0.24f, 0f), 0f, holder.Transform);
        moving.Transform.LocalRotation = Quaternion.Euler(-32f, 0f, 0f);

        return OneHand(holder, UseType.Grab, 0.2f, "OBJECT_LEVER", "ACTION_PULL")
            .Opens(new Moving(moving, default, new Vector3(64f, 0f, 0f), 0.3f).Heard("Lever"));
    }

    /// <summary>Adds a crank on a post. It turns while the hero holds on to it.</summary>
    public static Starter Crank(this Scenery scenery, string name, Vector3 at, float degrees = 0f, bool usable = true)
    {
        var palette = scenery.Palette;
        var post = new Card { Fineness = 0.4f }.Paint(palette.Wood).Block(0f, 0f, 0f, 0.3f, 0.95f, 0.3f).Paint(palette.Stone)
            .Block(0f, 0f, 0f, 0.5f, 0.14f, 0.5f);
        post.Paint(palette.Gold).At(new Vector3(0f, 0.82f, -0.15f), Quaternion.Euler(-90f, 0f, 0f)).Cone(10, 0.13f, 0.13f, 0f, 0.08f);
        var holder = scenery.Place(name, post, at, degrees);
        scenery.Solid(holder, new Vector3(-0.25f, 0f, -0.25f), new Vector3(0.25f, 1f, 0.25f));
        var arm = new Card { Fineness = 0.4f }.Paint(palette.Gold).Block(0f, -0.04f, 0f, 0.07f, 0.42f, 0.07f);
        arm.Paint(palette.Cloth).At(new Vector3(0f, 0.34f, 0f), Quaternion.Euler(-90f, 0f, 0f)).Cone(8, 0.06f, 0.06f, 0f, 0.22f);
        var handle = scenery.Place("Handle", arm, new Vector3(0f, 0.82f, -0.27f), 0f, holder.Transform);

        var used = holder.Add<UseableRelay>();
        (used.useType, used.CanBeUsed) = (UseType.TurnHandle, usable);
        Reach(holder, new Vector3(0f, 0f, -0.3f - ArmsLength), "OBJECT_HANDLE", "ACTION_TURN");

        var turning = new SceneObject(name + " turning");
        turning.Transform.SetParent(holder.Transform, keepWorldPlacement: false);
        var wheel = turning.Add<SustainedRotationPingable>();
        wheel.target = handle.Transform;
        wheel.useLocalRotation = true;
        wheel.rotationAxis = Axis.ZAxis;
        wheel.running = false;
        wheel.rotationSpeed = 300f;

        // Reports when the hero stops turning the crank. Switched off when the crank's work is done, so that letting go has no effect.
        var letsGo = new SceneObject(name + " let go");
        letsGo.Transform.SetParent(holder.Transform, keepWorldPlacement: false);
        var relay = letsGo.Add<PingableRelay>();
        used.deactivations.Add(relay);
        var crank = Use(holder, used, relay.targets, Order.Switch(relay, false));
        var (clicks, silence) = holder.Rattle("CrankClick");
        crank.Begins.Then(Order.Control(wheel, PlayControls.Play), clicks);
        new Signal(used.deactivations).Then(Order.Control(wheel, PlayControls.Stop), silence);
        return crank;
    }

    /// <summary>
    /// Makes an object usable with one short movement. The hero stands in front of the object; <paramref name="front"/> is the distance
    /// from its centre to its front.
    /// </summary>
    internal static Starter OneHand(SceneObject holder, UseType movement, float front, string title, string use)
    {
        var used = holder.Add<UseableRelay>();
        used.useType = movement;
        Reach(holder, new Vector3(0f, 0f, -front - ArmsLength), title, use);
        return Use(holder, used, used.deactivations);
    }

    internal static Starter Use(SceneObject holder, UseableRelay used, BehaviourTriggerCollection ends, Order hush = default)
    {
        var use = holder.Add<UsePingable>();
        use.useable = used;
        return new Starter(holder, used.activations, ends, Order.Switch(use, true), Order.Switch(use, false)) { LetGo = Order.To(use),
            Hush = hush };
    }

    /// <summary>Makes an object reachable for the hero: sets the position from which he uses it, and the texts of the prompt.</summary>
    internal static Interactable Reach(SceneObject holder, Vector3 from, string title, string use)
    {
        var places = new SceneObject("Places").Transform;
        places.SetParent(holder.Transform, keepWorldPlacement: false);
        PlaceBefore(places, "Place", from);
        var interactable = holder.Add<Interactable>();
        interactable.interactNodesParent = places;
        interactable.LOCALIZATION_title = title;
        interactable.LOCALIZATION_useTitle = use;
        return interactable;
    }

    /// <summary>
    /// Gives an object several button prompts, of which one is shown at a time. The first one is shown until the returned component
    /// receives the number of another prompt.
    /// </summary>
    internal static InteractButtonHintPingable Reads(this SceneObject holder, params (string Title, string Use)[] prompts)
    {
        var words = holder.Add<InteractButtonHintPingable>();
        words.states = Array.ConvertAll(prompts,
            static prompt => new ButtonHintSet { LOCALIZATION_title = prompt.Title, LOCALIZATION_useTitle = prompt.Use });
        var interactable = holder.Get<Interactable>()!;
        (interactable.hintMode, interactable.buttonHintSource) = (Interactable.InteractHintMode.FromScript, words);
        return words;
    }

    /// <summary>Adds a position from which the hero uses an object. He faces the object's centre there.</summary>
    internal static void PlaceBefore(Transform places, string name, Vector3 from)
    {
        var place = new SceneObject(name).Transform;
        place.SetParent(places, keepWorldPlacement: false);
        place.LocalPosition = from;
        place.LocalRotation = Quaternion.Euler(0f, MathF.Atan2(-from.x, -from.z) * 180f / MathF.PI, 0f);
        place.Object.Add<InteractNode>();
    }

    /// <summary>
    /// Creates one trigger for entering and one for leaving an area. The latter is slightly larger, so that they don't alternate rapidly at
    /// the edge.
    /// </summary>
    internal static (PlayerTriggerPingable Comes, PlayerTriggerPingable Goes) Zone(SceneObject holder, Vector3 size)
    {
        var comes = holder.Add<PlayerTriggerPingable>();
        var other = new SceneObject(holder.Name + " left");
        other.Transform.SetParent(holder.Transform, keepWorldPlacement: false);
        var goes = other.Add<PlayerTriggerPingable>();
        goes.triggerState = PlayerTriggerPingable.TriggerState.OnExit;
        foreach (var (listener, name) in (ReadOnlySpan<(SceneObject, string)>)[(holder, "Zone"), (other, "Zone")])
        {
            Trigger(listener, name + " in", size).Add<TriggerEnter>();
            Trigger(listener, name + " out", size + new Vector3(0.2f, 0.4f, 0.2f)).Add<TriggerExit>();
        }

        return (comes, goes);
    }

    private static SceneObject Trigger(SceneObject holder, string name, Vector3 size)
    {
        var zone = new SceneObject(name) { Layer = GameLayers.PlayerCollidable };
        zone.Transform.SetParent(holder.Transform, keepWorldPlacement: false);
        zone.Transform.LocalPosition = new Vector3(0f, size.y * 0.5f - 0.2f, 0f);
        var box = zone.Add<BoxCollider>();
        (box.Size, box.IsTrigger) = (size, true);
        return zone;
    }
}
