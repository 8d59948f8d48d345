using System;

namespace Engine;

/// <summary>
/// Calls the collision and trigger callbacks of all components on the receiver's object. If the receiver's rigid body or character
/// controller is on another object, the components of that object are called, too.
/// </summary>
internal static class EncounterReport
{
    private static readonly Collision collision = new();

    /// <summary>
    /// Calls the callbacks for an event. Returns false without calling any if an earlier callback has made the event obsolete.
    /// </summary>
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
        // Components that a callback adds are first notified in the next physics step.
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
