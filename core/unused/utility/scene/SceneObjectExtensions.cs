/*
 * Lets callers handle events of a scene object without managing the components that raise them.
 * Subscribing gets or adds a forwarder component on the object and attaches the handler to its
 * event. Unsubscribing collects the existing forwarders in a shared static list, detaches the
 * handler from each and clears the list. Null or destroyed objects are ignored throughout, with
 * null or false as the result where there is one.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Finds or adds components and subscribes to events of scene objects.</summary>
public static class SceneObjectExtensions
{
    /// <summary>
    /// These lists are reused to avoid an allocation per call. They carry no data between calls,
    /// and since they are static, two threads must not unsubscribe at the same time.
    /// </summary>
    private static readonly List<DestroyForwarder> DestroyForwarders = [];
    private static readonly List<TransformChildrenChangedForwarder> ChildrenForwarders = [];
    private static readonly List<TransformParentChangedForwarder> ParentForwarders = [];

    /// <summary>
    /// Compares the scene by reference, after the existence check has made access to the object
    /// possible.
    /// </summary>
    public static bool IsPartOfScene([NotNullWhen(true)] this SceneObject? sceneObject, Scene scene) =>
        sceneObject.Exists() && ReferenceEquals(sceneObject.Scene, scene);
    public static bool IsPartOfActiveScene([NotNullWhen(true)] this SceneObject? sceneObject) => sceneObject.IsPartOfScene(Scenes.Active);

    /// <summary>Returns the object's component of the given type, adding one if necessary.</summary>
    public static T? GetCreateComponent<T>(this SceneObject? sceneObject) where T : Component =>
        sceneObject.Exists() ? sceneObject.Get<T>() ?? sceneObject.Add<T>() : null;

    /// <summary>Returns null if the copy has no such component.</summary>
    public static T? InstantiateGetComponent<T>(this SceneObject? sceneObject) where T : Component =>
        sceneObject.Exists() ? sceneObject.Copy().Get<T>() : null;

    /// <summary>
    /// The forwarder stays on the object after the handler is removed, so later subscriptions find
    /// it again.
    /// </summary>
    public static void SubscribeOnDestroy(this SceneObject? sceneObject, Action<SceneObject> handler)
    {
        if (sceneObject.GetCreateComponent<DestroyForwarder>() is { } forwarder) forwarder.DestroyEvent += handler;
    }

    /// <summary>
    /// Searches with GetAll instead of GetCreateComponent, so that unsubscribing never adds a
    /// forwarder. Removing a handler that was not subscribed has no effect.
    /// </summary>
    public static void UnsubscribeOnDestroy(this SceneObject? sceneObject, Action<SceneObject> handler)
    {
        if (!sceneObject.Exists()) return;
        sceneObject.GetAll(DestroyForwarders);
        foreach (var forwarder in DestroyForwarders) forwarder.DestroyEvent -= handler;
        // Without clearing, the static list would keep the forwarders reachable after the call.
        DestroyForwarders.Clear();
    }

    public static void SubscribeOnTransformChildrenChanged(this SceneObject? sceneObject, Action<Transform> handler)
    {
        if (sceneObject.GetCreateComponent<TransformChildrenChangedForwarder>() is { } forwarder)
            forwarder.TransformChildrenChanged += handler;
    }

    public static void UnsubscribeOnTransformChildrenChanged(this SceneObject? sceneObject, Action<Transform> handler)
    {
        if (!sceneObject.Exists()) return;
        sceneObject.GetAll(ChildrenForwarders);
        foreach (var forwarder in ChildrenForwarders) forwarder.TransformChildrenChanged -= handler;
        ChildrenForwarders.Clear();
    }

    public static void SubscribeOnTransformParentChanged(this SceneObject? sceneObject, Action<Transform> handler)
    {
        if (sceneObject.GetCreateComponent<TransformParentChangedForwarder>() is { } forwarder) forwarder.TransformParentChanged += handler;
    }

    public static void UnsubscribeOnTransformParentChanged(this SceneObject? sceneObject, Action<Transform> handler)
    {
        if (!sceneObject.Exists()) return;
        sceneObject.GetAll(ParentForwarders);
        foreach (var forwarder in ParentForwarders) forwarder.TransformParentChanged -= handler;
        ParentForwarders.Clear();
    }
}
