namespace Engine;

/// <summary>The properties of a gamepad, reported when it is connected.</summary>
/// <param name="IsKnown">Whether the layout of the gamepad is known. The buttons of an unknown one only have numbers.</param>
public sealed record DeviceDescription(string Name, DeviceFamily Family = DeviceFamily.XboxOne, bool IsKnown = true);
