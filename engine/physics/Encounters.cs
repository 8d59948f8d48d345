using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Knows which colliders touch, and after each simulation tells who left, who came and who stayed. Only what moved or
/// changed is looked at again.</summary>
internal static class Encounters
{
    private static readonly Comparison<Encounter> byCreation = static (a, b) => a.Order.CompareTo(b.Order);
    private static readonly Dictionary<(int, int), Encounter> known = [];
    private static readonly List<Encounter> encounters = [];
    private static readonly List<Encounter> exits = [];
    private static readonly List<Collider> restless = [];

    static Encounters() => CleanStart.Register(Reset);

    /// <summary>A collider has moved or changed; the next step looks at what it touches.</summary>
    public static void Note(Collider collider)
    {
        if (collider.IsRestless) return;
        collider.IsRestless = true;
        restless.Add(collider);
    }

    public static void LayerChanged(SceneObject changed)
    {
        foreach (var component in changed.ComponentList)
            if (component is Collider { slot: >= 0 } collider) Note(collider);
    }

    /// <summary>A component has come or gone. Where nobody listened before, whatever touches now counts as entering.</summary>
    public static void ListenerChanged(Component component)
    {
        if ((CallbackMap.Of(component.GetType()) & (Callbacks.Trigger | Callbacks.Collision | Callbacks.ControllerHit)) != 0)
            ColliderStore.CompanyChanged(component.Object);
    }

    /// <summary>Compares what touches now with what touched before, and reports the difference: all exits, all enters, all stays.</summary>
    public static void Update()
    {
        ColliderStore.TakeInChanges();
        if (encounters.Count == 0 && restless.Count == 0) return;
        JudgeKnown();
        FindNew();
        ContactFinder.Clear();
        foreach (var encounter in encounters) encounter.FindContacts();

        foreach (var encounter in exits)
            if (!EncounterReport.Tell(encounter, EncounterNews.Exit)) Remember(encounter);
        exits.Clear();
        for (var i = 0; i < encounters.Count; i++)
        {
            // An enter that could not be told has not happened; the next step judges anew.
            if (encounters[i].News == EncounterNews.Enter && EncounterReport.Tell(encounters[i], EncounterNews.Enter))
                encounters[i].NoteTold();
        }

        for (var i = 0; i < encounters.Count; i++)
            if (encounters[i].News is EncounterNews.Enter or EncounterNews.Stay && encounters[i].IsTold)
                EncounterReport.Tell(encounters[i], EncounterNews.Stay);
    }

    private static void JudgeKnown()
    {
        var kept = 0;
        for (var i = 0; i < encounters.Count; i++)
        {
            var encounter = encounters[i];
            encounter.Judge();
            if (encounter.News is EncounterNews.Forgotten or EncounterNews.Exit)
            {
                known.Remove(encounter.Key);
                if (encounter.News == EncounterNews.Exit && encounter.IsTold) exits.Add(encounter);
            }
            else
            {
                encounters[kept++] = encounter;
            }
        }

        encounters.RemoveRange(kept, encounters.Count - kept);
    }

    private static void FindNew()
    {
        var before = encounters.Count;
        for (var i = 0; i < restless.Count; i++)
        {
            var collider = restless[i];
            if (collider.IsDestroyed || !collider.CanBeFound) continue;
            var bounds = collider.Bounds;
            var visitor = new NewTouches(collider);
            ColliderStore.Visit(bounds.center, bounds.extents, default, 0f, ref visitor);
        }

        foreach (var collider in restless) collider.IsRestless = false;
        restless.Clear();
        if (encounters.Count > before) encounters.Sort(byCreation);
    }

    /// <summary>Begins an encounter for each side that is to be told and is not yet.</summary>
    private static void Consider(Collider a, Collider b)
    {
        // Most pairs fail here, such as a swarm's whose members pass through each other.
        if (ReferenceEquals(a, b) || (a.Owner is null && b.Owner is null) || !Layers.Meet(a.Object.Layer, b.Object.Layer)) return;
        var isContact = !a.IsTrigger && !b.IsTrigger;
        var tellsA = (isContact || a.IsTrigger) && a.Hears(isContact) && !known.ContainsKey((a.InstanceId, b.InstanceId));
        var tellsB = (isContact || b.IsTrigger) && b.Hears(isContact) && !known.ContainsKey((b.InstanceId, a.InstanceId));
        if ((!tellsA && !tellsB) || !b.CanBeFound || !Pairs.CanMeet(a, b) || !a.Touches(b)) return;
        if (tellsA) Remember(new Encounter(a, b));
        if (tellsB) Remember(new Encounter(b, a));
    }

    private static void Remember(Encounter encounter)
    {
        if (known.TryAdd(encounter.Key, encounter)) encounters.Add(encounter);
    }

    private static void Reset()
    {
        known.Clear();
        encounters.Clear();
        exits.Clear();
        restless.Clear();
    }

    private readonly struct NewTouches(Collider collider) : IBoxVisitor
    {
        public float Visit(int item, float limit)
        {
            Consider(collider, ColliderStore.Get(item));
            return limit;
        }
    }
}
