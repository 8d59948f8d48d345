using System;

namespace Engine;

/// <summary>
/// An overlap or contact of two colliders from the view of the one that is notified (the receiver). The other one is the visitor.
/// </summary>
internal sealed class Encounter
{
    private readonly int receiverLayer;
    private readonly int visitorLayer;
    private readonly bool receiverIsTrigger;
    private readonly bool visitorIsTrigger;
    private readonly int receiverSwitchings;
    private readonly int visitorSwitchings;
    private int visitorPlacings;

    // The numbers of activations and deactivations of both colliders' objects when this step's events were collected. If a number has
    // changed since then, the events are obsolete.
    private int receiverSeen;
    private int visitorSeen;
    private bool receiverWasOn;
    private bool visitorWasOn;

    public Encounter(Collider receiver, Collider visitor)
    {
        Receiver = receiver;
        Visitor = visitor;
        receiverLayer = receiver.Object.Layer;
        visitorLayer = visitor.Object.Layer;
        receiverIsTrigger = receiver.IsTrigger;
        visitorIsTrigger = visitor.IsTrigger;
        receiverSwitchings = receiver.Object.Switchings;
        visitorSwitchings = visitor.Object.Switchings;
        visitorPlacings = visitor.Placings;
        News = EncounterNews.Enter;
        Look();
    }

    public Collider Receiver { get; }
    public Collider Visitor { get; }
    public (int, int) Key => (Receiver.InstanceId, Visitor.InstanceId);

    /// <summary>
    /// Sort key that places the two notifications of a pair of colliders next to each other. The collider that was created first is
    /// notified first.
    /// </summary>
    public (int, int, int) Order =>
        (Math.Min(Receiver.InstanceId, Visitor.InstanceId), Math.Max(Receiver.InstanceId, Visitor.InstanceId), Receiver.InstanceId);

    public bool IsContact => !receiverIsTrigger && !visitorIsTrigger;

    /// <summary>The event to report in this physics step.</summary>
    public EncounterNews News { get; private set; }

    /// <summary>The contact points in <see cref="ContactFinder"/>, which stores them until the next physics step.</summary>
    public (int Start, int Count) Contacts { get; private set; }

    /// <summary>Whether the receiver has been notified that the visitor entered.</summary>
    public bool IsTold { get; private set; }

    /// <summary>Determines the encounter's event for this physics step.</summary>
    public void Judge()
    {
        News = Compare();
        if (News != EncounterNews.Forgotten) Look();
    }

    /// <summary>Finds the contact points if a callback needs them.</summary>
    public void FindContacts()
    {
        if (IsContact && (News == EncounterNews.Enter || (News == EncounterNews.Stay && Receiver.HearsStays(true))))
            Contacts = ContactFinder.Find(Receiver, Visitor);
    }

    public void NoteTold()
    {
        IsTold = true;
        visitorPlacings = Visitor.Placings;
    }

    /// <summary>
    /// Returns false if a callback in this physics step has disabled, deactivated or destroyed one of the two colliders, even if its object
    /// is already active again.
    /// </summary>
    public bool StillHolds() =>
        !Receiver.IsDestroyed && !Visitor.IsDestroyed
        && Receiver.Object.Switchings == receiverSeen && Visitor.Object.Switchings == visitorSeen
        && (Receiver.Enabled || !receiverWasOn) && (Visitor.Enabled || !visitorWasOn);

    private EncounterNews Compare()
    {
        if (Receiver.IsDestroyed || Visitor.IsDestroyed || Receiver.Object.Switchings != receiverSwitchings) return EncounterNews.Forgotten;
        if (!Receiver.Hears(IsContact)) return EncounterNews.Forgotten;
        if (Visitor.Object.Switchings != visitorSwitchings || !Receiver.Enabled || TermsChanged()) return EncounterNews.Exit;
        // A disabled visitor raises no events until it is enabled again.
        if (!Visitor.Enabled) return EncounterNews.Rest;
        var hasComeAnew = visitorPlacings != Visitor.Placings;
        if ((Receiver.IsRestless || Visitor.IsRestless || hasComeAnew) && !Receiver.Touches(Visitor)) return EncounterNews.Exit;
        return hasComeAnew || !IsTold ? EncounterNews.Enter : EncounterNews.Stay;
    }

    private bool TermsChanged() =>
        Receiver.Object.Layer != receiverLayer || Visitor.Object.Layer != visitorLayer
        || Receiver.IsTrigger != receiverIsTrigger || Visitor.IsTrigger != visitorIsTrigger
        || !Pairs.CanMeet(Receiver, Visitor);

    private void Look()
    {
        receiverSeen = Receiver.Object.Switchings;
        visitorSeen = Visitor.Object.Switchings;
        receiverWasOn = Receiver.Enabled;
        visitorWasOn = Visitor.Enabled;
    }
}
