/*
 * Passes objects to IdentifiableManager.Add. The two overloads for state objects skip those whose
 * IgnoreIdentifier returns true, while the plain IIdentifiable overload adds its argument without
 * such a check.
 */
namespace QuenbyCore.Identifiable;

/// <summary>Registers objects that <see cref="IdentifiableBehaviour"/> doesn't register automatically.</summary>
public static class IdentifiableExtras
{
    public static void RegisterIdentifiable(StateBehaviour identifiable)
    {
        if (!identifiable.IgnoreIdentifier()) IdentifiableManager.Add(identifiable);
    }

    public static void RegisterIdentifiable(IIdentifiableState identifiable)
    {
        if (!identifiable.IgnoreIdentifier()) IdentifiableManager.Add((IIdentifiable)identifiable);
    }

    public static void RegisterIdentifiable(IIdentifiable identifiable) => IdentifiableManager.Add(identifiable);
}
