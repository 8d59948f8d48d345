namespace Engine;

/// <summary>What the machine tells about a gamepad when it is plugged in.</summary>
/// <param name="IsKnown">Its buttons have names; of an unknown one there are only numbers.</param>
public sealed record DeviceDescription(string Name, DeviceFamily Family = DeviceFamily.XboxOne, bool IsKnown = true);
