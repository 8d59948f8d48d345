namespace QuenbyCore.PlayScript;

/// <summary>Thrown when several members match the arguments equally well.</summary>
public sealed class AmbiguityException(Environment? environment, string identifier, PlayScriptParameterList? parameters)
    : EnvironmentException(environment, $"Abiguity detected for {identifier}({GetParameterTypesString(parameters)})");
