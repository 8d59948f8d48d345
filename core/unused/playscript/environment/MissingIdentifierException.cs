namespace QuenbyCore.PlayScript;

/// <summary>Nothing has this name.</summary>
public sealed class MissingIdentifierException(Environment? environment, string identifier)
    : EnvironmentException(environment, $"Environment does not contain identifier '{identifier}'");
