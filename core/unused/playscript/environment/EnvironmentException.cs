using System;
using System.Linq;

namespace QuenbyCore.PlayScript;

/// <summary>Thrown when a name in an expression can't be resolved.</summary>
public class EnvironmentException(Environment? environment, string message) : Exception(message)
{
    /// <summary>The environment that was searched; null if the expression was evaluated without one.</summary>
    public Environment? Environment { get; } = environment;

    public static string GetParameterTypesString(PlayScriptParameterList? parameters) =>
        string.Join(", ", Enumerable.Range(0, PlayScriptParameterList.GetParameterCount(parameters)).Select(i => parameters!.GetType(i)));
}
