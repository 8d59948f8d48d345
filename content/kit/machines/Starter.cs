using Engine;

namespace Vimbrel.Content;

/// <summary>What sets others going: a plate, a lever, a crank. It begins, and if one can hold it, it ends.</summary>
public sealed class Starter : Machine
{
    internal Starter(SceneObject thing, BehaviourTriggerCollection begins, BehaviourTriggerCollection ends, Order wake, Order rest)
        : base(thing)
    {
        (Begins, Ends) = (new Signal(begins), new Signal(ends));
        (Wake, Rest) = (wake, rest);
    }

    public Signal Begins { get; }
    public Signal Ends { get; }

    /// <summary>From now on it can be used.</summary>
    public Order Wake { get; }

    /// <summary>From now on it can't be used.</summary>
    public Order Rest { get; }

    /// <summary>Opens a thing, which stays so.</summary>
    public Starter Opens(Moving thing, float after = 0f)
    {
        Begins.Opens(thing, after);
        return this;
    }

    /// <summary>Keeps a thing open as long as somebody stays or holds on, and some seconds longer; then it goes back.</summary>
    public Starter Holds(Moving thing, float lingers = 0f)
    {
        if (lingers == 0f)
        {
            Begins.Opens(thing);
            Ends.Closes(thing);
            return this;
        }

        var leaves = Part<PingableRelay>(Transform, $"{thing.Object.Name} lingers");
        new Signal(leaves.targets).Closes(thing, lingers);
        // A hero who comes back in time cancels the order to close.
        Begins.Then(Order.Reset(leaves)).Opens(thing);
        Ends.Then(Order.To(leaves));
        return this;
    }

    /// <summary>Raises a thing as long as somebody turns. When it is up it clicks in, and the thing
    /// that was turned has done its work.</summary>
    public Starter Raises(Moving thing)
    {
        Holds(thing).AsksToHold();
        // In this order: else letting go would lower it again.
        thing.Opened.Then(Hush, Rest, LetGo);
        return this;
    }

    /// <summary>Moves a thing as long as somebody turns; let go, it waits where it is. Once it has
    /// arrived there is no more to turn.</summary>
    public Starter Draws(Moving thing)
    {
        AsksToHold();
        Begins.Opens(thing);
        Ends.Stops(thing);
        thing.Opened.Then(Hush, Rest, LetGo);
        return this;
    }

    /// <summary>One short press wouldn't do: its prompt says so.</summary>
    private void AsksToHold() => Object.Get<Interactable>()!.LOCALIZATION_useTitle = "ACTION_HOLD";

    /// <summary>Nobody hears any more when it ends.</summary>
    internal Order Hush { get; init; }

    /// <summary>Whoever holds it lets go.</summary>
    internal Order LetGo { get; init; }
}
