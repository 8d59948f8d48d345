using Engine;

/// <summary>
/// Something that the camera can show. It answers only what it cares about; the rest comes from the next target in line, and
/// at last from the default, which some questions bring along.
/// </summary>
public interface ICameraTarget
{
    /// <summary>Whether the largest zoom of all targets counts instead of the first.</summary>
    bool? UseMaxTargetZoom { get; }

    /// <summary>The point to look at.</summary>
    Vector3? GetTargetPosition(Vector3 defaultPosition);

    /// <summary>What has to be added to the size so that everything framed is seen.</summary>
    float? GetTargetZoom();

    float? GetOrthographicSize(float defaultSize);

    /// <summary>A factor on the size.</summary>
    float? GetOrthographicScale();

    /// <summary>Where the camera is, seen from the point that it looks at.</summary>
    Vector3? GetTargetOffset(Vector3 defaultOffset);
}
