/*
 * Places objects where a ray through a screen position hits the scene. The public entry points
 * fill in the main camera, the pointer position or the marked objects, and lead to the Teleport
 * overload that takes a camera. It casts the ray and calls SetPosition for each object, where the
 * overload for the object's type decides how it is moved.
 */
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>
/// Moves objects to the position under the mouse pointer, for developers. The methods return false if nothing could be moved.
/// </summary>
public static class Teleporter
{
    /// <summary>
    /// Searches the scene again on each access, so keep the result if it is needed repeatedly.
    /// </summary>
    public static IReadOnlyList<EngineObject> DebugTeleportables
    {
        get
        {
            var found = new List<DebugTeleportable>();
            SceneObject.FindAll(found);
            var mode = Application.IsRunning ? DebugTeleportable.ActiveModes.PlayMode : DebugTeleportable.ActiveModes.EditMode;
            // Keeps a marker if its flags include the current mode: PlayAndEditMode (3) & EditMode
            // (2) is 2 and stays, while PlayMode (1) & EditMode (2) is 0 and drops out.
            return found.FindAll(teleportable => (teleportable.Modes & mode) != 0);
        }
    }

    public static void DebugTeleportablesToMouse() => Teleport(false, Mouse.Position, DebugTeleportables);

    /// <summary>Moves the marked objects to the pointer and aligns them with the surface.</summary>
    public static void DebugTeleportablesToMouseWithNormals() => Teleport(true, Mouse.Position, DebugTeleportables);

    public static bool TeleportToMouse(IReadOnlyList<EngineObject?>? toTeleport) =>
        Teleport(false, Camera.Main, Mouse.Position, toTeleport);
    public static void Teleport(bool useNormals, Vector2 position, IReadOnlyList<EngineObject?>? toTeleport) =>
        Teleport(useNormals, Camera.Main, position, toTeleport);

    public static bool Teleport(bool useNormals, Camera? camera, Vector2 position, IReadOnlyList<EngineObject?>? toTeleport)
    {
        if (!camera.Exists() || toTeleport is null) return false;
        // The position is in pixels of the camera's image; outside it, nothing is moved.
        if (!new Rect(0f, 0f, camera.PixelWidth, camera.PixelHeight).Contains(position)) return false;
        if (!Physics.RayCast(camera.ScreenRay(position), out var hit)) return false;
        var moved = false;
        // The operator |= doesn't short-circuit, so the remaining objects are still moved after
        // the first success. A null entry counts as not moved, and a null normal means that the
        // rotation is left alone.
        for (var i = 0; i < toTeleport.Count; i++) moved |= SetPosition(toTeleport[i], hit.Point, useNormals ? hit.Normal : null);
        return moved;
    }

    /// <summary>Always returns false, because only an editor has a second view of the scene.</summary>
    public static bool TeleportToMouseSceneView(bool rotate, IReadOnlyList<EngineObject?>? toTeleport) => false;

    /// <summary>
    /// The cases are tested from top to bottom. Component comes last so that the more specific
    /// types reach their own overloads.
    /// </summary>
    public static bool SetPosition(EngineObject? toTeleport, Vector3 position, Vector3? normal) => toTeleport.OrNull() switch
    {
        SceneObject sceneObject => SetPosition(sceneObject, position, normal),
        Transform transform => SetPosition(transform, position, normal),
        NavigationAgent agent => SetPosition(agent, position, normal),
        Component component => SetPosition(component, position, normal),
        _ => false,
    };

    public static bool SetPosition(SceneObject? toTeleport, Vector3 position, Vector3? normal)
    {
        if (!toTeleport.Exists()) return false;
        // The offset is added as it is, without being turned to match the surface.
        if (toTeleport.Get<DebugTeleportable>() is { } teleportable) position += teleportable.Offset;
        // Changing only the transform would make a navigation agent walk back to its previous position.
        if (Application.IsRunning && toTeleport.Get<NavigationAgent>() is { } agent && agent.Place(position)) return true;
        // Reached outside play mode, without an agent, or if the agent couldn't be placed. Only
        // this path aligns the object with the normal.
        return SetPosition(toTeleport.Transform, position, normal);
    }

    public static bool SetPosition(Transform? toTeleport, Vector3 position, Vector3? normal)
    {
        if (!toTeleport.Exists()) return false;
        toTeleport.Position = position;
        if (normal is { } up) toTeleport.Up = up;
        return true;
    }

    /// <summary>
    /// Passes on the component's Object, so a marker's offset and an agent on it are taken into
    /// account.
    /// </summary>
    public static bool SetPosition(Component? toTeleport, Vector3 position, Vector3? normal)
    {
        if (!toTeleport.Exists()) return false;
        SetPosition(toTeleport.Object, position, normal);
        return true;
    }

    /// <summary>
    /// Places the agent directly, without a marker's offset and without using the normal.
    /// </summary>
    public static bool SetPosition(NavigationAgent? toTeleport, Vector3 position, Vector3? normal)
    {
        if (!toTeleport.Exists()) return false;
        toTeleport.Place(position);
        return true;
    }
}
