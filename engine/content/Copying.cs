using System;

namespace Engine;

/// <summary>Copies scene objects with all below them, components with their object, and data assets. References inside point into the copy.</summary>
public static class Copying
{
    /// <summary>The copy lies in the active scene, without a parent, where the original's own placement puts it.</summary>
    public static T Copy<T>(this T original) where T : EngineObject => throw new NotImplementedException();

    /// <summary>The copy lies under a parent with the original's local placement, or keeps the original's place in the world.</summary>
    public static T Copy<T>(this T original, Transform? parent, bool keepWorldPlacement = false) where T : EngineObject => throw new NotImplementedException();

    /// <summary>The copy appears at a place in the world.</summary>
    public static T Copy<T>(this T original, Vector3 position, Quaternion rotation, Transform? parent = null) where T : EngineObject => throw new NotImplementedException();
}
