/*
 * Stores a pair of entry points and looks up their scenes through SceneManager on each access, so
 * nothing is cached in the struct.
 */
using System;
using QuenbyCore.Assets;

/// <summary>A route between two entry points, in both directions.</summary>
[Serializable]
public struct EntryPointRoute
{
    public SceneEntryPoint from;
    public SceneEntryPoint to;

    public readonly SceneMapping From => SceneManager.GetSceneMapping(from);
    public readonly SceneMapping To => SceneManager.GetSceneMapping(to);
    public readonly SceneIdentifier FromScene => SceneManager.GetScene(from);
    public readonly SceneIdentifier ToScene => SceneManager.GetScene(to);

    /// <summary>
    /// Both ends must be among the two given scenes, in either order: a route from X to Y matches
    /// (X, Y) and (Y, X), but not (X, Z).
    /// </summary>
    public readonly bool IsRoute(SceneIdentifier a, SceneIdentifier b) =>
        (ToScene == a || ToScene == b) && (FromScene == a || FromScene == b);
    public readonly bool IsRoute(SceneMapping a, SceneMapping b) => IsRoute(a.ToSceneIdentifier(), b.ToSceneIdentifier());
}
