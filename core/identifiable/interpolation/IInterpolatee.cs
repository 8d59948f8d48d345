namespace QuenbyCore.Identifiable;

/// <summary>A property that is driven by a value, usually from 0 to 1.</summary>
public interface IInterpolatee
{
    string Name { get; }
    float T { get; set; }

    /// <summary>Whether the value must be set in the physics step.</summary>
    bool RequiresFixedTime { get; }
}
