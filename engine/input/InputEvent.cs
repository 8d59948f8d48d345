namespace Engine;

/// <summary>An input event, independent of the operating system. Which fields are set depends on the kind of event.</summary>
public readonly record struct InputEvent(InputEventKind Kind)
{
    /// <summary>The identifier of the gamepad or touch.</summary>
    public long Id { get; init; }

    /// <summary>A <see cref="DeviceControl"/>, <see cref="Key"/> or <see cref="MouseControl"/>.</summary>
    public int Control { get; init; }

    public float Value { get; init; }

    /// <summary>Position in pixels from the lower left corner of the screen.</summary>
    public Vector2 Position { get; init; }

    /// <summary>The properties of a newly connected gamepad.</summary>
    public DeviceDescription? Device { get; init; }
}
