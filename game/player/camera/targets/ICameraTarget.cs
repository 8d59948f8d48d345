using Engine;

/// <summary>
/// A target that the camera can show. If a value is null, that of the target with the next lower priority is used, and finally that of the
/// default target.
/// </summary>
public interface ICameraTarget
{
    /// <summary>Whether to use the largest zoom of all targets instead of that of the first.</summary>
    bool? UseMaxTargetZoom { get; }

    /// <summary>Returns the point to look at.</summary>
    Vector3? GetTargetPosition(Vector3 defaultPosition);

    /// <summary>Returns by how much the camera's size must increase to show all objects.</summary>
    float? GetTargetZoom();

    float? GetOrthographicSize(float defaultSize);

    /// <summary>Returns the factor by which the camera's size is multiplied, or null if this target doesn't set one.</summary>
    float? GetOrthographicScale();

    /// <summary>Returns the camera's position relative to the point that it looks at.</summary>
    Vector3? GetTargetOffset(Vector3 defaultOffset);
}
