namespace QuenbyCore.PlayScript;

/// <summary>Thrown when no member with the given name accepts the arguments.</summary>
public sealed class MissingOverloadException(Environment? environment, string identifier, PlayScriptParameterList? parameters)
    : EnvironmentException(environment, $"Missing overload for {identifier}({GetParameterTypesString(parameters)})");
