namespace QuenbyCore.PlayScript;

/// <summary>Nothing of this name takes these arguments.</summary>
public sealed class MissingOverloadException(Environment? environment, string identifier, PlayScriptParameterList? parameters)
    : EnvironmentException(environment, $"Missing overload for {identifier}({GetParameterTypesString(parameters)})");
