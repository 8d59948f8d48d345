namespace Engine;

/// <summary>One report of the machine, in the words of the engine. Only the fields that a kind needs are filled.</summary>
public readonly record struct InputEvent(InputEventKind Kind)
{
    /// <summary>The gamepad or the finger.</summary>
    public long Id { get; init; }

    /// <summary>A <see cref="DeviceControl"/>, <see cref="Key"/> or <see cref="MouseControl"/>.</summary>
    public int Control { get; init; }

    public float Value { get; init; }

    /// <summary>Pixels from the lower left corner, or the wheel's movement.</summary>
    public Vector2 Position { get; init; }

    /// <summary>What has been attached.</summary>
    public DeviceDescription? Device { get; init; }
}
