using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Tracks which colliders touch, and raises exit, enter and stay events in each physics step. Only colliders that have moved or changed are
/// checked again.
/// </summary>
internal static class Encounters
{
    private static readonly Comparison<Encounter> byCreation = static (a, b) => a.Order.CompareTo(b.Order);
    private static readonly Dictionary<(int, int), Encounter> known = [];
    private static readonly List<Encounter> encounters = [];
    private static readonly List<Encounter> exits = [];
    private static readonly List<Collider> restless = [];

    static Encounters() => CleanStart.Register(Reset);

    /// <summary>Marks a collider as moved or changed, so that the next physics step checks it.</summary>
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

    /// <summary>
    /// Called when a component has been added to an object or removed. If it is the object's first component with collision callbacks,
    /// colliders that already touch the object are reported as newly entered.
    /// </summary>
    public static void ListenerChanged(Component component)
    {
        if ((CallbackMap.Of(component.GetType()) & (Callbacks.Trigger | Callbacks.Collision | Callbacks.ControllerHit)) != 0)
            ColliderStore.CompanyChanged(component.Object);
    }

    /// <summary>
    /// Compares the current contacts with those of the previous step, and raises first all exit, then all enter, then all stay events.
    /// </summary>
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
            // If reporting the enter event failed, it isn't marked as reported, so that it is checked again in the next step.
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

    /// <summary>
    /// Checks whether two colliders touch. If so, creates an encounter for each of them that has callbacks and hasn't been notified about
    /// the other one yet.
    /// </summary>
    private static void Consider(Collider a, Collider b)
    {
        // The cheapest test comes first because most pairs fail it, for example members of a swarm.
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
