namespace QuenbyCore.Identifiable;

/// <summary>Registration for what does not start through <see cref="IdentifiableBehaviour"/>.</summary>
public static class IdentifiableExtras
{
    public static void RegisterIdentifiable(StateBehaviour identifiable)
    {
        if (!identifiable.IgnoreIdentifier()) IdentifiableManager.Add(identifiable);
    }

    /// <summary>Makes it findable, but not saved with the scene.</summary>
    public static void RegisterIdentifiable(IIdentifiableState identifiable)
    {
        if (!identifiable.IgnoreIdentifier()) IdentifiableManager.Add((IIdentifiable)identifiable);
    }

    public static void RegisterIdentifiable(IIdentifiable identifiable) => IdentifiableManager.Add(identifiable);
}
