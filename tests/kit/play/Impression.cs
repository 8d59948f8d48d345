using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// What somebody can tell of a room who looks and listens for a while: what is drawn, solid, usable and heard, and where everything
/// stands or goes.
/// </summary>
public sealed class Impression
{
    /// <summary>A thing counts as elsewhere from so many metres on, and as turned when its nose is so far away.</summary>
    private const float Apart = 0.12f, Aside = 0.25f;

    /// <summary>What comes to rest may still move between so many looks.</summary>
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

    /// <summary>Takes in the room as it is now.</summary>
    public void Look()
    {
        looks++;
        isHeroLed |= !PlayerManager.IsIdle;
        foreach (var root in Scenes.Active.Roots) Look(root, "", null);
    }

    /// <summary>All that this one tells otherwise than an earlier impression of the same moment, which may have lasted longer. Of a thing
    /// and all that hangs on it, the thing alone.</summary>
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

    /// <summary>Whoever saves in the middle of a leap begins it again, and whoever waits below comes up when and where he likes.</summary>
    private bool MayPass(string path) => Allowances.MayPass(path) || (isHeroLed && path.StartsWith("/Hero/", StringComparison.Ordinal))
        || burrowed.Any(foe => path == foe || path.StartsWith(foe + "/", StringComparison.Ordinal));

    private string? Differ(string path, Thing? thing, Thing was, Impression before)
    {
        if (thing is null) return before.Always(was) == Trait.None ? null : $"gone, was {before.Always(was)}, at {was.Place}";
        var lost = before.Always(was) & ~thing.Ever;
        if (lost != Trait.None) return $"no longer {lost}, at {thing.Place}";
        var won = Always(thing) & ~was.Ever;
        if (won != Trait.None) return $"now {won}, at {thing.Place}";
        if ((was.Ever & thing.Ever) == Trait.None || Allowances.MayBeElsewhere(path)) return null;
        if (thing.Place.DistanceTo(was.Place) is > Apart and var far) return $"{far:0.00} m away, at {thing.Place}, was at {was.Place}";
        // A wheel that goes on turning may have begun anew.
        var turnsOn = thing.Turns > looks / 2 && was.Turns > before.looks / 2;
        if (!turnsOn && thing.Nose.DistanceTo(was.Nose) > Aside) return $"turned, looks to {thing.Nose}, looked to {was.Nose}";
        if (thing.Moves == 0 && was.Moves > Most(before.looks)) return $"rests at {thing.Place}, went from {was.Place}";
        if (thing.Moves > Most(looks) && was.Moves < Few) return $"goes, did rest at {was.Place}";
        return thing.Turns > Most(looks) && was.Turns < Few ? $"turns, did rest at {was.Place}" : null;
    }

    private static float Most(int looks) => (looks - 1) * 0.9f;

    /// <summary>Finds each thing by its path. Copies that a pool lends are like one another: there, whatever is nearest counts.</summary>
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

    /// <summary>What was true from the first look to the last.</summary>
    private Trait Always(Thing thing) => thing.Looks == looks ? thing.Kept : Trait.None;

    /// <param name="thing">What is looked at, with all below it.</param>
    /// <param name="above">The path of what it hangs on.</param>
    /// <param name="copy">The kind of copy that it belongs to.</param>
    private void Look(SceneObject thing, string above, string? copy)
    {
        if (!thing.ActiveSelf) return;
        if (!paths.TryGetValue(thing, out var path)) paths.Add(thing, path = above + "/" + NameOf(thing));
        // Nobody sees who waits below the ground.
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

    /// <summary>Copies may be named after whoever has borrowed them.</summary>
    private static string KindOf(SceneObject copy) =>
        (copy.Get<IPoolable>() ?? (object?)copy.Components.ElementAtOrDefault(1))?.GetType().Name ?? copy.Name;

    /// <summary>Of those that are called the same, the second one is #2.</summary>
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
            // Whoever leads the hero says what he bumps into.
            if (!part.Enabled || (part is Collider && PlayerManager.IsPlayer(part))) continue;
            traits |= part switch
            {
                // What is strewn comes and goes by itself.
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

    /// <summary>The box that a point has gone through.</summary>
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

        /// <summary>Which part of which template it is, if it was lent by a pool.</summary>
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
