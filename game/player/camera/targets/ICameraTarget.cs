using Engine;

/// <summary>
/// Something that the camera can show. Null values come from the next target by priority, and finally from the default target.
/// </summary>
public interface ICameraTarget
{
    /// <summary>Whether to use the largest zoom of all targets instead of that of the first.</summary>
    bool? UseMaxTargetZoom { get; }

    /// <summary>Returns the point to look at.</summary>
    Vector3? GetTargetPosition(Vector3 defaultPosition);

    /// <summary>Returns the increase of the camera's size that is needed to show all objects.</summary>
    float? GetTargetZoom();

    float? GetOrthographicSize(float defaultSize);

    /// <summary>Returns a factor for the camera's size.</summary>
    float? GetOrthographicScale();

    /// <summary>Returns the camera's position relative to the point that it looks at.</summary>
    Vector3? GetTargetOffset(Vector3 defaultOffset);
}
