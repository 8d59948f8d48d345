namespace QuenbyCore.Identifiable;

/// <summary>Determines whether a component is registered and saved.</summary>
public enum IIdentifiableStateType
{
    /// <summary>The component is registered, and saved with its scene.</summary>
    Normal = 0,

    /// <summary>The component is registered, so that other components can refer to it, but it isn't saved.</summary>
    NoSaveState = 1,

    NoSaveStateAndNoIdentifier = 2,

    /// <summary>The component is saved by its owner, under a fixed identifier.</summary>
    Managed = 3,
}
