namespace QuenbyCore.Identifiable;

/// <summary>
/// Determines whether an object needs an identifier and has a valid one. The object registry, saves and signals all use these rules.
/// </summary>
public static class IdentifiableStateExtras
{
    /// <summary>Returns true if the object isn't registered.</summary>
    public static bool IgnoreIdentifier(this IIdentifiableState identifiable) =>
        identifiable.StateBehaviourType is IIdentifiableStateType.NoSaveStateAndNoIdentifier or IIdentifiableStateType.Managed
        || identifiable.Identifier == (short)Identifier.Ignore;

    public static bool IgnoreIdentifier(this IIdentifiable identifiable) =>
        identifiable is IIdentifiableState state ? state.IgnoreIdentifier() : identifiable.Identifier == (short)Identifier.Ignore;

    /// <summary>Returns false only if the object needs an identifier and never got one.</summary>
    public static bool HasValidID(this IIdentifiableState identifiable) =>
        identifiable.StateBehaviourType == IIdentifiableStateType.NoSaveStateAndNoIdentifier
        || identifiable.Identifier is not ((short)Identifier.None or (short)Identifier.Error);

    public static short GetIdentifierByType(this IIdentifiableStateType type, short defaultIdentifier) =>
        type == IIdentifiableStateType.NoSaveStateAndNoIdentifier ? (short)Identifier.Ignore : defaultIdentifier;
}
