using System;
using System.Collections.Generic;
using Engine;

/// <summary>Converts the camera's size into a value for interpolated objects: 1 at the smallest size, 0 at the largest.</summary>
public sealed class CameraSizeToValue : Component
{
    public Camera? camera;

    /// <summary>The size of the camera's view at which the value is 1. At the size <see cref="maxDistance"/>, the value is 0.</summary>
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
