using System;
using Engine;

/// <summary>What the camera frames: one thing or the middle of several, seen from where, and how large.</summary>
[Serializable]
public sealed partial class CameraTarget : ICameraTarget
{
    public bool enabled;
    public bool includePlayerInTargets;
    public Transform?[] targets = [];

    /// <summary>Where the camera is, seen from the point that it looks at.</summary>
    public bool targetOffsetHasValue;
    public Vector3 targetOffset;

    /// <summary>Moves the picture: x to the right, y up.</summary>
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

    /// <summary>The hero, if there was one when somebody first asked.</summary>
    public Transform?[] PlayerTargets => playerTargets ??= PlayerManager.Transform is { } player ? [player] : [];

    /// <summary>Everything that is framed, put together once.</summary>
    public CombinedArray<Transform?> CombinedTargets =>
        combinedTargets ??= includePlayerInTargets ? new(targets, PlayerTargets) : new(targets);

    /// <summary>The middle of everything that is framed and still there.</summary>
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

    /// <summary>How far the outermost framed thing lies from the middle of the picture, in halves of its height.</summary>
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
