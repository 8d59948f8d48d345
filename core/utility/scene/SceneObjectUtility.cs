/*
 * Finds scene objects by name or tag, and components by type. The shortcuts for a name, a tag or
 * the active scene all end in a few methods that take the scene explicitly. Searches limited to
 * the roots are plain loops, while those of the whole scene go through Search, which walks the
 * hierarchy with the shared queue; both leave the comparison to Matches. Component searches don't
 * use the queue but ask each root for its descendants. Nothing is cached, so each call walks the
 * scene again.
 */
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>
/// Searches the root objects or all objects of a scene, including inactive ones, level by level. A search must not start another one,
/// because all searches use the same queue.
/// </summary>
public static class SceneObjectUtility
{
    /// <summary>
    /// Holds the transforms that are still to be visited. It is kept between searches to avoid a
    /// new allocation each time, and is empty whenever no search is running.
    /// </summary>
    private static readonly Queue<Transform> Frontier = new();

    /// <summary>The property by which objects are found.</summary>
    public enum SearchType
    {
        Name = 0,
        Tag = 1,
    }

    public static SceneObject? FindInSceneRoot(Scene scene, string name) => FindInSceneRoot(scene, name, SearchType.Name);
    public static SceneObject? FindWithTagInSceneRoot(Scene scene, string tag) => FindInSceneRoot(scene, tag, SearchType.Tag);
    public static SceneObject? FindInScene(Scene scene, string name) => FindInScene(scene, name, SearchType.Name);
    public static SceneObject? FindWithTagInScene(Scene scene, string tag) => FindInScene(scene, tag, SearchType.Tag);

    /// <summary>
    /// These read Scenes.Active at each call, so the same call can search another scene after the
    /// active one changes.
    /// </summary>
    public static SceneObject? FindInCurrentSceneRoot(string name) => FindInSceneRoot(Scenes.Active, name);
    public static SceneObject? FindWithTagInCurrentSceneRoot(string tag) => FindWithTagInSceneRoot(Scenes.Active, tag);
    public static List<SceneObject> FindAllWithTagInCurrentSceneRoot(string tag) => FindAllWithTagInSceneRoot(Scenes.Active, tag);
    public static SceneObject? FindInCurrentScene(string name) => FindInScene(Scenes.Active, name);
    public static SceneObject? FindWithTagInCurrentScene(string tag) => FindWithTagInScene(Scenes.Active, tag);
    public static List<SceneObject> FindAllWithTagInCurrentScene(string tag) => FindAllWithTagInScene(Scenes.Active, tag);

    public static SceneObject? FindInSceneRoot(Scene scene, string toFind, SearchType searchType)
    {
        foreach (var root in scene.Roots)
            if (Matches(root, toFind, searchType)) return root;
        return null;
    }

    public static List<SceneObject> FindAllWithTagInSceneRoot(Scene scene, string tag)
    {
        var found = new List<SceneObject>();
        foreach (var root in scene.Roots)
            if (Matches(root, tag, SearchType.Tag)) found.Add(root);
        return found;
    }

    public static SceneObject? FindInScene(Scene scene, string toFind, SearchType searchType) => Search(scene, toFind, searchType, null);

    /// <summary>
    /// Passing a list keeps Search from stopping at a match, so its return value is null here and
    /// the matches are in the list, those nearest to the root level first.
    /// </summary>
    public static List<SceneObject> FindAllWithTagInScene(Scene scene, string tag)
    {
        var found = new List<SceneObject>();
        Search(scene, tag, SearchType.Tag, found);
        return found;
    }

    public static T[] FindComponentsInScene<T>(Scene scene) where T : class
    {
        var found = new List<T>();
        FindComponentsInScene(scene, found);
        return [.. found];
    }

    /// <summary>
    /// The same list is handed to each root and isn't cleared here, so the array version relies on
    /// GetAllInChildren appending to it. Results are grouped by root, not ordered by level.
    /// </summary>
    public static void FindComponentsInScene<T>(Scene scene, List<T> results) where T : class
    {
        foreach (var root in scene.Roots) root.GetAllInChildren(results, includeInactive: true);
    }

    /// <summary>Adds all matches to the list, or returns the first one if the list is null.</summary>
    private static SceneObject? Search(Scene scene, string toFind, SearchType searchType, List<SceneObject>? all)
    {
        // Removes what a search that ended with an exception may have left behind, which would
        // otherwise be visited as part of this scene.
        Frontier.Clear();
        foreach (var root in scene.Roots) Frontier.Enqueue(root.Transform);
        SceneObject? first = null;
        // First in, first out gives the order by level: with roots A and B and a child A1 of A,
        // the visits are A, B, A1. A match at a higher level therefore wins over a deeper one.
        while (first is null && Frontier.TryDequeue(out var transform))
        {
            if (Matches(transform.Object, toFind, searchType))
            {
                if (all is null) first = transform.Object;
                else all.Add(transform.Object);
            }

            foreach (var child in transform.Children) Frontier.Enqueue(child);
        }

        // After an early match, unvisited transforms are still queued; clearing keeps the static
        // queue from holding on to them.
        Frontier.Clear();
        return first;
    }

    /// <summary>
    /// Existence is tested first, so that the name or tag of a missing object isn't read. An
    /// undefined search type matches nothing.
    /// </summary>
    private static bool Matches(SceneObject sceneObject, string toFind, SearchType searchType) => sceneObject.Exists() && searchType switch
    {
        SearchType.Name => sceneObject.Name == toFind,
        SearchType.Tag => sceneObject.Tag == toFind,
        _ => false,
    };
}
