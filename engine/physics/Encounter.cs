using System;

namespace Engine;

/// <summary>One collider stands in or against another, as the one that is told about it sees it.</summary>
internal sealed class Encounter
{
    private readonly int receiverLayer;
    private readonly int visitorLayer;
    private readonly bool receiverIsTrigger;
    private readonly bool visitorIsTrigger;
    private readonly int receiverSwitchings;
    private readonly int visitorSwitchings;
    private int visitorPlacings;

    // How both stood when the step's news were collected.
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

    /// <summary>Both sides of a pair hear of it one after the other, the earlier created first.</summary>
    public (int, int, int) Order =>
        (Math.Min(Receiver.InstanceId, Visitor.InstanceId), Math.Max(Receiver.InstanceId, Visitor.InstanceId), Receiver.InstanceId);

    public bool IsContact => !receiverIsTrigger && !visitorIsTrigger;

    /// <summary>What this step has to tell.</summary>
    public EncounterNews News { get; private set; }

    /// <summary>The points of a contact, which <see cref="ContactFinder"/> holds until the next step.</summary>
    public (int Start, int Count) Contacts { get; private set; }

    /// <summary>Whether the receiver has heard that the visitor entered.</summary>
    public bool IsTold { get; private set; }

    /// <summary>Finds out what has become of the encounter since the last step.</summary>
    public void Judge()
    {
        News = Compare();
        if (News != EncounterNews.Forgotten) Look();
    }

    /// <summary>Finds out where both touch, if somebody will be told.</summary>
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

    /// <summary>False once a handler has switched off, deactivated or destroyed one of the two,
    /// even if it is active again by now.</summary>
    public bool StillHolds() =>
        !Receiver.IsDestroyed && !Visitor.IsDestroyed
        && Receiver.Object.Switchings == receiverSeen && Visitor.Object.Switchings == visitorSeen
        && (Receiver.Enabled || !receiverWasOn) && (Visitor.Enabled || !visitorWasOn);

    private EncounterNews Compare()
    {
        if (Receiver.IsDestroyed || Visitor.IsDestroyed || Receiver.Object.Switchings != receiverSwitchings) return EncounterNews.Forgotten;
        if (!Receiver.Hears(IsContact)) return EncounterNews.Forgotten;
        if (Visitor.Object.Switchings != visitorSwitchings || !Receiver.Enabled || TermsChanged()) return EncounterNews.Exit;
        // A visitor that is switched off rests: nobody hears of it until it is on again.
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
