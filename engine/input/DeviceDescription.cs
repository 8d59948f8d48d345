namespace Engine;

/// <summary>The properties of a gamepad, reported when it is connected.</summary>
/// <param name="IsKnown">Whether the gamepad's layout is known. Otherwise, its buttons only have numbers.</param>
public sealed record DeviceDescription(string Name, DeviceFamily Family = DeviceFamily.XboxOne, bool IsKnown = true);
