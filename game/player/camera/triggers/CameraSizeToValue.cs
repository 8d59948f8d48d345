using System;
using System.Collections.Generic;
using Engine;

/// <summary>Turns the size of the picture into a value for tweened things: 1 at its smallest, 0 at its largest.</summary>
public sealed class CameraSizeToValue : Component
{
    public Camera? camera;

    /// <summary>The smallest size that counts, and the largest.</summary>
    public float minDistance;
    public float maxDistance;

    public List<Component?> interpolatees = [];
    public ExtendedCurve interpolation = new();

    private float size;
    private float t;

    public List<ITInterpolatee> TInterpolatees { get; } = [];

    protected override void OnReset() => camera = Get<Camera>();

    protected override void OnEdited() => interpolatees.RemoveAll(static component => component is not ITInterpolatee);

    protected override void OnStart()
    {
        foreach (var component in interpolatees)
            if (component is ITInterpolatee interpolatee) TInterpolatees.Add(interpolatee);
        if (camera is { Orthographic: true }) return;
        this.Error(camera is null ? "No camera found" : "Camera is not orthographic");
        Object.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (!camera.Exists()) return;
        size = Math.Clamp(camera.OrthographicSize, minDistance, maxDistance);
        t = 1f - interpolation.Get((size - minDistance) / (maxDistance - minDistance));
        foreach (var interpolatee in TInterpolatees) interpolatee.T = t;
    }
}
