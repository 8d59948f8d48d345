namespace QuenbyCore.Identifiable;

/// <summary>How a component takes part in saving.</summary>
public enum IIdentifiableStateType
{
    /// <summary>Registered, and saved with its scene.</summary>
    Normal = 0,

    /// <summary>Registered, so that others can refer to it, but not saved.</summary>
    NoSaveState = 1,

    NoSaveStateAndNoIdentifier = 2,

    /// <summary>Saved by its owner under a fixed identifier.</summary>
    Managed = 3,
}
