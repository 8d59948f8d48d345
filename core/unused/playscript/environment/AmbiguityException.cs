namespace QuenbyCore.PlayScript;

/// <summary>Several members take these arguments equally well.</summary>
public sealed class AmbiguityException(Environment? environment, string identifier, PlayScriptParameterList? parameters)
    : EnvironmentException(environment, $"Abiguity detected for {identifier}({GetParameterTypesString(parameters)})");
