namespace QuenbyCore.Identifiable;

/// <summary>Something that a value drives, as a rule from 0 to 1.</summary>
public interface IInterpolatee
{
    string Name { get; }
    float T { get; set; }

    /// <summary>Whether to set it in the physics step.</summary>
    bool RequiresFixedTime { get; }
}
