using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Records what a player can perceive of a room over time: which objects are drawn, solid, usable or audible, and where they are and move.
/// </summary>
public sealed class Impression
{
    /// <summary>
    /// Minimum difference in metres at which an object counts as moved, and minimum change of its direction vector at which it counts as
    /// rotated.
    /// </summary>
    private const float Apart = 0.12f, Aside = 0.25f;

    /// <summary>
    /// Minimum number of observations between which an object must have moved to count as moving. With fewer, it may only have been coming
    /// to rest.
    /// </summary>
    private const int Few = 4;

    private readonly Dictionary<string, Thing> things = [];
    private readonly Dictionary<SceneObject, string> paths = [];
    private readonly HashSet<string> burrowed = [];
    private int looks;
    private bool isHeroLed;

    [Flags]
    private enum Trait
    {
        None = 0,
        Drawn = 1,
        Solid = 2,
        Felt = 4,
        Usable = 8,
        Heard = 16,
    }

    /// <summary>Observes the room in its current state.</summary>
    public void Look()
    {
        looks++;
        isHeroLed |= !PlayerManager.IsIdle;
        foreach (var root in Scenes.Active.Roots) Look(root, "", null);
    }

    /// <summary>
    /// Returns the differences from an earlier record of the same moment. If an object and its children differ, only the object is listed.
    /// </summary>
    public IEnumerable<string> Against(Impression before)
    {
        var pairs = Pair(before);
        var known = pairs.Values.ToHashSet();
        var differences = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (var (path, was) in before.things)
            if (!before.MayPass(path) && Differ(path, pairs.GetValueOrDefault(was), was, before) is { } difference)
                differences.TryAdd(path, difference);
        foreach (var (path, thing) in things)
            if (!known.Contains(thing) && Always(thing) != Trait.None && !before.MayPass(path))
                differences.TryAdd(path, $"new, {Always(thing)}, at {thing.Place}");
        var last = "//";
        foreach (var (path, difference) in differences)
        {
            if (path.StartsWith(last + "/", StringComparison.Ordinal)) continue;
            yield return $"{last = path}: {difference}";
        }
    }

    /// <summary>
    /// Whether an object may be different after a save has been loaded. For example, a scripted movement of the hero starts again, and
    /// buried enemies surface at random times and positions.
    /// </summary>
    private bool MayPass(string path) => Allowances.MayPass(path) || (isHeroLed && path.StartsWith("/Hero/", StringComparison.Ordinal))
        || burrowed.Any(foe => path == foe || path.StartsWith(foe + "/", StringComparison.Ordinal));

    private string? Differ(string path, Thing? thing, Thing was, Impression before)
    {
        if (thing is null) return before.Always(was) == Trait.None ? null : $"missing, was {before.Always(was)} at {was.Place}";
        var lost = before.Always(was) & ~thing.Ever;
        if (lost != Trait.None) return $"no longer {lost}, at {thing.Place}";
        var won = Always(thing) & ~was.Ever;
        if (won != Trait.None) return $"now {won}, at {thing.Place}";
        if ((was.Ever & thing.Ever) == Trait.None || Allowances.MayBeElsewhere(path)) return null;
        if (thing.Place.DistanceTo(was.Place) is > Apart and var far) return $"{far:0.00} m away, at {thing.Place}, was at {was.Place}";
        // If an object keeps rotating, its direction isn't compared, because the rotation may have started again from another angle.
        var turnsOn = thing.Turns > looks / 2 && was.Turns > before.looks / 2;
        if (!turnsOn && thing.Nose.DistanceTo(was.Nose) > Aside) return $"turned, now faces {thing.Nose}, faced {was.Nose}";
        if (thing.Moves == 0 && was.Moves > Most(before.looks)) return $"doesn't move any more, is at {thing.Place}, was at {was.Place}";
        if (thing.Moves > Most(looks) && was.Moves < Few) return $"moves, stood still at {was.Place}";
        return thing.Turns > Most(looks) && was.Turns < Few ? $"turns, stood still at {was.Place}" : null;
    }

    private static float Most(int looks) => (looks - 1) * 0.9f;

    /// <summary>
    /// Pairs the objects of both records that have the same path. Pooled objects of one kind are interchangeable, so those closest to each
    /// other are paired.
    /// </summary>
    private Dictionary<Thing, Thing> Pair(Impression before)
    {
        var pairs = new Dictionary<Thing, Thing>();
        foreach (var (path, was) in before.things)
            if (was.Copy is null && things.TryGetValue(path, out var thing)) pairs.Add(was, thing);
        var free = things.Values.Where(static thing => thing.Copy is not null).ToLookup(static thing => thing.Copy!);
        foreach (var copies in before.things.Values.Where(static thing => thing.Copy is not null).GroupBy(static thing => thing.Copy!))
        {
            var left = free[copies.Key].ToList();
            foreach (var was in copies)
            {
                if (left.MinBy(thing => thing.Place.DistanceTo(was.Place)) is not { } nearest) break;
                pairs.Add(was, nearest);
                left.Remove(nearest);
            }
        }

        return pairs;
    }

    /// <summary>Returns the traits that an object had in all observations.</summary>
    private Trait Always(Thing thing) => thing.Looks == looks ? thing.Kept : Trait.None;

    /// <param name="above">Path of the parent.</param>
    /// <param name="copy">If a parent object is a pooled copy: its kind and the path from there to the direct parent. Otherwise
    /// null.</param>
    private void Look(SceneObject thing, string above, string? copy)
    {
        if (!thing.ActiveSelf) return;
        if (!paths.TryGetValue(thing, out var path)) paths.Add(thing, path = above + "/" + NameOf(thing));
        // Enemies that wait below the ground are invisible, so they aren't recorded.
        if (thing.Get<Rat>() is { State: Rat.RatState.Idle or Rat.RatState.Surfacing }
            || thing.Get<Ratacle>() is { CurrentState: Ratacle.State.HiddenWaiting })
        {
            burrowed.Add(path);
            return;
        }

        if (copy is not null) copy += "/" + thing.Name;
        else if (PoolManager.Contains(thing)) copy = KindOf(thing);
        var traits = TraitsOf(thing);
        if (things.TryGetValue(path, out var known) || traits != Trait.None)
        {
            if (known is null) things.Add(path, known = new Thing { Copy = copy });
            known.Add(traits, thing.Transform);
        }

        foreach (var child in thing.Transform.Children) Look(child.Object, path, copy);
    }

    /// <summary>
    /// Returns the kind of a pooled object, which is the type of its main component. The object's name isn't reliable, because it may
    /// contain the name of its current user.
    /// </summary>
    private static string KindOf(SceneObject copy) =>
        (copy.Get<IPoolable>() ?? (object?)copy.Components.ElementAtOrDefault(1))?.GetType().Name ?? copy.Name;

    /// <summary>Returns the object's name. Siblings with the same name are numbered from #2.</summary>
    private static string NameOf(SceneObject thing)
    {
        var before = 0;
        var siblings = thing.Transform.Parent?.Children.Select(static child => child.Object) ?? Scenes.Active.Roots;
        foreach (var sibling in siblings)
        {
            if (ReferenceEquals(sibling, thing)) break;
            if (sibling.Name == thing.Name) before++;
        }

        return before == 0 ? thing.Name : $"{thing.Name}#{before + 1}";
    }

    private static Trait TraitsOf(SceneObject thing)
    {
        var traits = Trait.None;
        foreach (var part in thing.Components)
        {
            // The hero's colliders are ignored, because scripted movements enable and disable them.
            if (!part.Enabled || (part is Collider && PlayerManager.IsPlayer(part))) continue;
            traits |= part switch
            {
                // Particles aren't recorded, because they appear and disappear at random.
                ParticleRenderer => Trait.None,
                Renderer or Projector => Trait.Drawn,
                Collider { IsTrigger: true } => Trait.Felt,
                Collider => Trait.Solid,
                Interactable { CanInteract: true } => Trait.Usable,
                AudioSource { IsPlaying: true, Loop: true, Mute: false, Volume: > 0.01f } => Trait.Heard,
                _ => Trait.None,
            };
        }

        return traits;
    }

    /// <summary>The bounding box of a point's positions over time.</summary>
    private struct Trace
    {
        private Vector3 low;
        private Vector3 high;
        private bool isKnown;

        public void Add(Vector3 point)
        {
            low = isKnown ? Vector3.Min(low, point) : point;
            high = isKnown ? Vector3.Max(high, point) : point;
            isKnown = true;
        }

        public readonly float DistanceTo(Trace other) => Vector3.Max(Vector3.Max(other.low - high, low - other.high), Vector3.Zero).Length;

        public override readonly string ToString() => (high - low).Length < Apart ? $"{low:0.0}" : $"{low:0.0}..{high:0.0}";
    }

    private sealed class Thing
    {
        private Vector3 last;
        private Vector3 lastNose;

        public Trace Place;
        public Trace Nose;

        /// <summary>
        /// Identifies an object from a pool: its template, and the object's path within the pooled copy. Null if the object isn't pooled.
        /// </summary>
        public string? Copy { get; init; }

        public int Looks { get; private set; }
        public int Moves { get; private set; }
        public int Turns { get; private set; }
        public Trait Ever { get; private set; }
        public Trait Kept { get; private set; } = (Trait)(-1);

        public void Add(Trait traits, Transform at)
        {
            var nose = at.Forward + at.Up * 0.7f;
            Kept &= traits;
            Ever |= traits;
            Place.Add(at.Position);
            Nose.Add(nose);
            if (Looks++ > 0 && (at.Position - last).Length > 0.002f) Moves++;
            if (Looks > 1 && (nose - lastNose).Length > 0.002f) Turns++;
            (last, lastNose) = (at.Position, nose);
        }
    }
}
