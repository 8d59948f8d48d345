namespace QuenbyCore.PlayScript;

/// <summary>Thrown when an environment doesn't contain a name.</summary>
public sealed class MissingIdentifierException(Environment? environment, string identifier)
    : EnvironmentException(environment, $"Environment does not contain identifier '{identifier}'");
