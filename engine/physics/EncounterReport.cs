using System;

namespace Engine;

/// <summary>Tells an encounter to the components of the receiver's object, and of its body's object when that is another one.</summary>
internal static class EncounterReport
{
    private static readonly Collision collision = new();

    /// <summary>False when an earlier handler has made the news untrue before anyone heard them.</summary>
    public static bool Tell(Encounter encounter, EncounterNews news)
    {
        if (!encounter.StillHolds()) return false;
        if (news == EncounterNews.Stay && !encounter.Receiver.HearsStays(encounter.IsContact)) return true;
        if (encounter.IsContact)
        {
            collision.Collider = encounter.Visitor;
            collision.Contacts = news == EncounterNews.Exit ? [] : ContactFinder.Take(encounter.Contacts);
        }

        var listener = encounter.Receiver.Object;
        var owner = encounter.Receiver.Owner?.Object;
        Tell(encounter, news, listener);
        if (owner is not null && !ReferenceEquals(owner, listener)) Tell(encounter, news, owner);
        return true;
    }

    private static void Tell(Encounter encounter, EncounterNews news, SceneObject listener)
    {
        // What a handler adds meanwhile hears of the next step.
        var count = listener.ComponentList.Count;
        for (var i = 0; i < count && encounter.StillHolds(); i++)
        {
            var component = listener.ComponentList[i];
            if (component.IsDestroyed) continue;
            try
            {
                Call(component, encounter, news);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, component);
            }
        }
    }

    private static void Call(Component component, Encounter encounter, EncounterNews news)
    {
        switch (news)
        {
            case EncounterNews.Enter when encounter.IsContact:
                component.OnCollisionEnter(collision);
                break;
            case EncounterNews.Stay when encounter.IsContact:
                component.OnCollisionStay(collision);
                break;
            case EncounterNews.Exit when encounter.IsContact:
                component.OnCollisionExit(collision);
                break;
            case EncounterNews.Enter:
                component.OnTriggerEnter(encounter.Visitor);
                break;
            case EncounterNews.Stay:
                component.OnTriggerStay(encounter.Visitor);
                break;
            case EncounterNews.Exit:
                component.OnTriggerExit(encounter.Visitor);
                break;
        }
    }
}
