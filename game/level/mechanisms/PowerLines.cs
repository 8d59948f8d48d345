using System;
using System.Collections.Generic;
using Engine;

/// <summary>A hanging cable with a spark that runs along it while visible.</summary>
public sealed class PowerLines : Component
{
    private const int WAIT_FRAMES = 2;

    private static readonly ShaderProperty Skew = "_Skew";

    public int numberOfPoints = 10;
    public float skew;

    /// <summary>Metres by which the middle of the cable is pulled down.</summary>
    public float weight;

    public Transform? end;

    /// <summary>Whether the points are evenly spaced along the cable.</summary>
    public bool evenSegmentSpacing;

    public Transform? spark;

    /// <summary>Speed of the spark in metres per second.</summary>
    public float sparkSpeed = 1f;

    /// <summary>Start of the part of the cable on which the spark runs, from 0 to 1.</summary>
    public float sparkMinPos;
    public float sparkMaxPos = 1f;

    private readonly List<ParticleSystem> partSystems = [];
    private ControlledMeshRendererCollection? controlledMeshRenderers;
    private Vector3[] linePoints = [];
    private Vector3 endPos;
    private float distance;
    private float sparkTime;
    private int waitFrames;

    protected override void OnStart()
    {
        spark.OrNull()?.GetAllInChildren(partSystems, includeInactive: true);
        sparkTime = SharedRandom.Value;
        UpdateLine();
        controlledMeshRenderers = ControlledMeshRendererCollection.Create(Transform);
        controlledMeshRenderers.OnVisibilityChanged += FollowVisibility;
        Enabled = controlledMeshRenderers.IsVisible;
    }

    protected override void OnFrame()
    {
        if (waitFrames > 0)
        {
            // The spark is switched on again at the start of the line only after its trail has ended. Otherwise, the trail would be drawn
            // from the end of the line back to the start.
            if (--waitFrames == 0) SwitchSpark(true);
            return;
        }

        if (!spark.Exists() || distance <= 0f) return;
        spark.Position = GetPoint(sparkMinPos + (sparkMaxPos - sparkMinPos) * Math.Clamp(sparkTime, 0f, 1f));
        sparkTime += Time.Delta * sparkSpeed / distance;
        if (sparkTime < 1f) return;
        waitFrames = WAIT_FRAMES;
        SwitchSpark(false);
        sparkTime -= MathF.Floor(sparkTime);
    }

    public void UpdateLine()
    {
        if (end.Exists()) endPos = end.Position;
        var last = Math.Max(numberOfPoints, 2) - 1;
        linePoints = new Vector3[last + 1];
        for (var i = 0; i <= last; i++) linePoints[i] = GetPoint((float)i / last);
        distance = LengthTo(last);
        if (Get<Renderer>() is { } renderer)
        {
            var block = new PropertyBlock();
            renderer.GetPropertyBlock(block);
            block.SetFloat(Skew, skew);
            renderer.SetPropertyBlock(block);
        }

        if (evenSegmentSpacing)
            for (var i = 1; i < last; i++) linePoints[i] = GetPointAt(distance * i / last);
        var along = new float[linePoints.Length];
        for (var i = 1; i <= last; i++) along[i] = LengthTo(i);
        Get<ExtendedLineRenderer>()?.CreateLine(linePoints, along);
    }

    private void FollowVisibility(ControlledMeshRendererCollection meshes, bool isVisible) => Enabled = isVisible;

    private Vector3 GetPoint(float t)
    {
        var start = Transform.Position;
        var lowest = (start + endPos) * 0.5f + Vector3.Down * weight;
        var rest = 1f - t;
        return start * (rest * rest) + lowest * (2f * t * rest) + endPos * (t * t);
    }

    private float LengthTo(int point)
    {
        var length = 0f;
        for (var i = 1; i <= point; i++) length += Vector3.Distance(linePoints[i - 1], linePoints[i]);
        return length;
    }

    private Vector3 GetPointAt(float length)
    {
        for (var i = 1; i < linePoints.Length; i++)
        {
            var segment = Vector3.Distance(linePoints[i - 1], linePoints[i]);
            if (length <= segment || i == linePoints.Length - 1)
                return segment > 0f ? Vector3.Lerp(linePoints[i - 1], linePoints[i], length / segment) : linePoints[i];
            length -= segment;
        }

        return linePoints[^1];
    }

    private void SwitchSpark(bool on)
    {
        foreach (var system in partSystems)
        {
            if (!system.Exists() || !system.PlayOnCreation) continue;
            if (on) system.Play();
            else system.Stop();
        }
    }
}
