namespace QuenbyCore.Identifiable;

/// <summary>The rules by which identifiers count, shared by registry, saves and signals.</summary>
public static class IdentifiableStateExtras
{
    /// <summary>True for what does not register.</summary>
    public static bool IgnoreIdentifier(this IIdentifiableState identifiable) =>
        identifiable.StateBehaviourType is IIdentifiableStateType.NoSaveStateAndNoIdentifier or IIdentifiableStateType.Managed
        || identifiable.Identifier == (short)Identifier.Ignore;

    public static bool IgnoreIdentifier(this IIdentifiable identifiable) =>
        identifiable is IIdentifiableState state ? state.IgnoreIdentifier() : identifiable.Identifier == (short)Identifier.Ignore;

    /// <summary>False only for what was never given an identifier although it needs one.</summary>
    public static bool HasValidID(this IIdentifiableState identifiable) =>
        identifiable.StateBehaviourType == IIdentifiableStateType.NoSaveStateAndNoIdentifier
        || identifiable.Identifier is not ((short)Identifier.None or (short)Identifier.Error);

    public static short GetIdentifierByType(this IIdentifiableStateType type, short defaultIdentifier) =>
        type == IIdentifiableStateType.NoSaveStateAndNoIdentifier ? (short)Identifier.Ignore : defaultIdentifier;
}
