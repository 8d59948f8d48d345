/*
 * Checks which objects and components the engine's searches return and in what order, and that a
 * method can be called by its name. Mark makes an object with a Marker on it, and All lists the
 * names that a search through the whole game finds. That search asks for the interface IMark, so
 * the tests also show that components are found by an interface they implement.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class ObjectSearchTests : IDisposable
{
    private readonly SteppedGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Object_search_starts_in_the_active_scene()
    {
        Scenes.Keep(Mark("Kept").Object);
        Scenes.Build("First", () => Mark("First"), SceneLoadMode.Additive);
        Scenes.Build("Second", () => Mark("Second"), SceneLoadMode.Additive);
        Scenes.Active = Scenes.Get("Second")!;
        // The active scene comes first, then the other scene, and kept objects come last. Changing
        // the active scene swaps the first two.
        Assert.Equal(["Second", "First", "Kept"], All());
        Scenes.Active = Scenes.Get("First")!;
        Assert.Equal(["First", "Second", "Kept"], All());
        Assert.Equal("First", SceneObject.FindFirst<IMark>()!.Name);
    }

    [Fact]
    public void Object_search_returns_the_oldest_objects_first()
    {
        var late = Mark("Late");
        late.Object.SetActive(false);
        var later = new SceneObject("Inactive until now");
        later.SetActive(false);
        later.Add<Marker>();
        Mark("Last");
        // The two older objects are inactive, so they are left out until they are activated below.
        Assert.Equal(["Last"], All());
        late.Object.SetActive(true);
        later.SetActive(true);
        // A disabled component on an active object is still found. The order follows the objects'
        // creation, not the moment of their activation.
        late.Enabled = false;
        Assert.Equal(["Late", "Inactive until now", "Last"], All());
    }

    [Fact]
    public void Object_search_by_name_ignores_inactive_objects_and_templates()
    {
        // With no scene, the object is a template that searches pass over. Its copy is an ordinary
        // object and can be found.
        var template = new SceneObject("Coin", typeof(Transform), scene: null);
        template.Add<Marker>();
        Assert.Null(SceneObject.Find("Coin"));
        var coin = template.Copy();
        coin.Tag = "Treasure";
        Assert.Same(coin, SceneObject.Find("Coin"));
        Assert.Same(coin, SceneObject.FindWithTag("Treasure"));
        Assert.Null(SceneObject.Find("coin"));
        coin.SetActive(false);
        Assert.Null(SceneObject.Find("Coin"));
        coin.SetActive(true);
        coin.Destroy();
        // The coin was destroyed without a frame in between, and the template still has a marker.
        // Neither may be returned.
        Assert.Null(SceneObject.FindFirst<Marker>());
    }

    [Fact]
    public void Component_search_in_parents_and_children_finds_the_nearest_component_first()
    {
        var top = Mark("Top");
        var middle = Mark("Middle", top.Transform);
        var bottom = Mark("Bottom", middle.Transform);
        var aside = Mark("Aside", top.Transform);
        middle.Object.SetActive(false);
        // The search begins at the object itself. The bottom one is inactive through its parent,
        // so inactive objects must be allowed.
        Assert.Same(bottom, bottom.GetInParents<IMark>(includeInactive: true));
        Assert.Same(top, aside.Transform.Parent!.GetInParents<Marker>());
        var found = new List<Marker>();
        // The inactive middle object hides everything below it. When inactive objects are
        // included, a child's whole branch comes before its next sibling, so "Bottom" precedes
        // "Aside".
        top.GetAllInChildren(found);
        Assert.Equal([top, aside], found);
        found.Clear();
        top.GetAllInChildren(found, includeInactive: true);
        Assert.Equal([top, middle, bottom, aside], found);
        Assert.Same(bottom.Transform, top.Transform.Find("Middle/Bottom"));
    }

    [Fact]
    public void Method_called_by_name_runs_on_every_component_of_the_object()
    {
        var mark = Mark("Bell");
        mark.Object.Add<Marker>();
        mark.Object.Add<BigMarker>();
        // The number picks the overload with int. A string fits neither overload, so that call
        // returns false and leaves the counts at 3.
        Assert.True(mark.Object.Call("Ring", 3));
        Assert.False(mark.Object.Call("Sing"));
        Assert.False(mark.Object.Call("Ring", "loudly"));
        Assert.Equal([3, 3, 3], mark.Object.Components.OfType<Marker>().Select(marker => marker.Rings));
    }

    private static Marker Mark(string name, Transform? parent = null)
    {
        var sceneObject = new SceneObject(name);
        sceneObject.Transform.SetParent(parent);
        return sceneObject.Add<Marker>();
    }

    private static IEnumerable<string> All()
    {
        var found = new List<IMark>();
        SceneObject.FindAll(found);
        return found.Select(mark => mark.Name);
    }

    private interface IMark
    {
        string Name { get; }
    }

    private class Marker : Component, IMark
    {
        public int Rings { get; private set; }
        /// <summary>
        /// Private, and BigMarker has it just through its base class, so the call by name has to
        /// find it there too.
        /// </summary>
        private void Ring(int times) => Rings += times;
        private void Ring(Marker other) => other.Ring(1);
    }

    private sealed class BigMarker : Marker;
}
