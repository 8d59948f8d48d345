using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>A pooled mark that shows where an attack has hit, moves away and fades out.</summary>
public sealed partial class HitIndicator : Component, IPoolable
{
    /// <summary>Whether the mark returns to the pool by itself, after fading out or before a save is loaded.</summary>
    public bool autoDeallocate = true;

    public string opacityPropertyName = "_Opacity";
    public float fadeOutDuration = 0.25f;
    public Interpolation fadeOutInterpolation = Interpolation.QuadraticEaseOut;
    public Vector3 moveOffset = new(0f, 0.2f, 0f);
    public float moveDuration = 0.5f;
    public Interpolation moveInterpolation = Interpolation.Linear;
    public bool matchPosition;
    public bool matchRotation;

    private RendererMaterials[] materials = [];
    private int opacityProperty;
    private Transform? target;
    private Vector3 startPosition;
    private Vector3 positionOffset;
    private float startTime;
    private bool isAllocated;
    private bool isRunning;

    /// <summary>
    /// The object to follow. <see cref="matchPosition"/> and <see cref="matchRotation"/> determine whether the mark follows its position
    /// and rotation.
    /// </summary>
    public Transform? Target
    {
        get => target.OrNull();
        set
        {
            target = value;
            if (value.Exists()) Place();
        }
    }

    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    public Quaternion Rotation
    {
        get => Transform.Rotation;
        set => Transform.Rotation = value;
    }

    public void Allocate()
    {
        Reset();
        isAllocated = true;
    }

    public void Free()
    {
        Reset();
        isAllocated = false;
    }

    public void Play()
    {
        startTime = Time.Now;
        startPosition = Position;
        SetOpacity(1f);
        isRunning = true;
    }

    protected override void OnCreated()
    {
        opacityProperty = ShaderProperty.Of(opacityPropertyName);
        var renderers = new List<Renderer>();
        GetAllInChildren(renderers, includeInactive: true);
        materials = [.. renderers.ConvertAll(static renderer => new RendererMaterials(renderer))];
        SaveManager.OnPreLoad += Release;
        Reset();
    }

    protected override void OnFrame()
    {
        if (!isRunning) return;
        var passed = Time.Now - startTime;
        positionOffset = Interpolate.Get(default, moveOffset, passed / moveDuration, moveInterpolation, Interpolate.Range.Any);
        Place();
        var opacity = Interpolate.Get(1f, 0f, passed / fadeOutDuration, fadeOutInterpolation);
        SetOpacity(opacity);
        if (opacity <= 0f) Release();
    }

    protected override void OnDestroyed() => SaveManager.OnPreLoad -= Release;

    private void Place()
    {
        if (matchPosition && Target is { } followed) Position = followed.Position + positionOffset;
        else if (isRunning) Position = startPosition + positionOffset;
        if (matchRotation && Target is { } turned) Rotation = turned.Rotation;
    }

    private void Release()
    {
        if (autoDeallocate && isAllocated) PoolManager.Free(this);
    }

    private void Reset()
    {
        isRunning = false;
        positionOffset = default;
        target = null;
        SetOpacity(0f);
    }

    private void SetOpacity(float opacity)
    {
        foreach (var shown in materials) shown.SetOpacity(opacityProperty, opacity);
    }
}
