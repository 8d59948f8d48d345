using Engine;

namespace Vimbrel.Content;

/// <summary>
/// A machine with which the hero controls other machines, such as a plate, a lever or a crank. <see cref="Begins"/> is raised when he
/// starts to use it, <see cref="Ends"/> when he stops.
/// </summary>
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

    /// <summary>The order that makes the starter usable.</summary>
    public Order Wake { get; }

    /// <summary>The order that makes the starter unusable.</summary>
    public Order Rest { get; }

    /// <summary>Opens a machine permanently when the starter is used.</summary>
    public Starter Opens(Moving thing, float after = 0f)
    {
        Begins.Opens(thing, after);
        return this;
    }

    /// <summary>Keeps a machine open while the starter is in use and for the given number of seconds afterwards.</summary>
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
        // If the hero uses the starter again, the delayed order that would close the machine is cancelled.
        Begins.Then(Order.Reset(leaves)).Opens(thing);
        Ends.Then(Order.To(leaves));
        return this;
    }

    /// <summary>
    /// Raises a machine while the hero turns the starter. If he lets go too early, it sinks back. At the top, it stays, and the starter
    /// becomes unusable.
    /// </summary>
    public Starter Raises(Moving thing)
    {
        Holds(thing).AsksToHold();
        // The signal "Ends" must be disabled before the hero lets go, because it would lower the machine again.
        thing.Opened.Then(Hush, Rest, LetGo);
        return this;
    }

    /// <summary>
    /// Moves a machine while the hero turns the starter. If he lets go, the machine stays where it is. On arrival, the starter becomes
    /// unusable.
    /// </summary>
    public Starter Draws(Moving thing)
    {
        AsksToHold();
        Begins.Opens(thing);
        Ends.Stops(thing);
        thing.Opened.Then(Hush, Rest, LetGo);
        return this;
    }

    /// <summary>Changes the prompt, so that the player knows that the button must be held.</summary>
    private void AsksToHold() => Object.Get<Interactable>()!.LOCALIZATION_useTitle = "ACTION_HOLD";

    /// <summary>The order that disables the signal <see cref="Ends"/>.</summary>
    internal Order Hush { get; init; }

    /// <summary>The order that makes the hero let go of the starter.</summary>
    internal Order LetGo { get; init; }
}
