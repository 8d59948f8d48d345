using System;
using Engine;

/// <summary>What the camera shows: an object or the centre of several, the viewing offset and the size.</summary>
[Serializable]
public sealed partial class CameraTarget : ICameraTarget
{
    public bool enabled;
    public bool includePlayerInTargets;
    public Transform?[] targets = [];

    /// <summary>
    /// Whether the target specifies <see cref="targetOffset"/>, the camera's position relative to the point that it looks at.
    /// </summary>
    public bool targetOffsetHasValue;
    public Vector3 targetOffset;

    /// <summary>
    /// Whether the target specifies <see cref="screenOffset"/>, which moves the visible area to the right (x) and up (y).
    /// </summary>
    public bool screenOffsetHasValue;
    public Vector2 screenOffset;

    public bool orthoGraphicSizeHasValue;
    public float orthographicSize;
    public bool orthographicScaleHasValue;
    public float orthographicScale;
    public bool useMaxTargetZoomHasValue;
    public bool useMaxTargetZoom;

    private Transform?[]? playerTargets;
    private CombinedArray<Transform?>? combinedTargets;

    public Transform?[] TargetTransforms => targets;
    public Vector3? PositionOffset => targetOffsetHasValue ? targetOffset : null;
    public float? OrthographicSize => orthoGraphicSizeHasValue ? orthographicSize : null;
    public float? OrthographicScale => orthographicScaleHasValue ? orthographicScale : null;
    public bool? UseMaxTargetZoom => useMaxTargetZoomHasValue ? useMaxTargetZoom : null;

    /// <summary>The hero's transform, or empty if there was no hero on first access.</summary>
    public Transform?[] PlayerTargets => playerTargets ??= PlayerManager.Transform is { } player ? [player] : [];

    /// <summary>All objects to show, including the hero if requested.</summary>
    public CombinedArray<Transform?> CombinedTargets =>
        combinedTargets ??= includePlayerInTargets ? new(targets, PlayerTargets) : new(targets);

    /// <summary>Returns the centre of all objects to show that still exist, or null.</summary>
    public Vector3? GetTargetPosition(Vector3 defaultPosition)
    {
        var framed = CombinedTargets;
        var sum = Vector3.Zero;
        var count = 0;
        for (var i = 0; i < framed.Length; i++)
        {
            if (framed[i].OrNull() is not { } thing) continue;
            sum += thing.Position;
            count++;
        }

        return count == 0 ? null : sum / count;
    }

    /// <summary>Returns half the image height that is needed to show all objects around their centre.</summary>
    public float? GetTargetZoom()
    {
        var framed = CombinedTargets;
        if (framed.Length < 2) return framed.Length == 0 ? null : 0f;
        if (GetTargetPosition(default) is not { } middle) return null;

        float horizontal = 0f, vertical = 0f;
        for (var i = 0; i < framed.Length; i++)
        {
            if (framed[i].OrNull() is not { } thing) continue;
            var seen = CameraManager.InverseRotation * (thing.Position - middle);
            horizontal = MathF.Max(horizontal, MathF.Abs(seen.x));
            vertical = MathF.Max(vertical, MathF.Abs(seen.y));
        }

        return MathF.Max(vertical, horizontal * Display.Height / Display.Width);
    }

    public float? GetOrthographicSize(float defaultSize) => OrthographicSize;
    public float? GetOrthographicScale() => OrthographicScale;

    public Vector3? GetTargetOffset(Vector3 defaultOffset)
    {
        if (!screenOffsetHasValue) return PositionOffset;
        return CameraManager.Rotation * new Vector3(screenOffset.x, screenOffset.y, 0f) + (PositionOffset ?? defaultOffset);
    }
}
