using System;
using System.Linq;

namespace QuenbyCore.PlayScript;

/// <summary>A name does not stand for what an expression wants of it.</summary>
public class EnvironmentException(Environment? environment, string message) : Exception(message)
{
    /// <summary>Where the name was looked up; nothing when an expression that needs names was worked out without any.</summary>
    public Environment? Environment { get; } = environment;

    public static string GetParameterTypesString(PlayScriptParameterList? parameters) =>
        string.Join(", ", Enumerable.Range(0, PlayScriptParameterList.GetParameterCount(parameters)).Select(i => parameters!.GetType(i)));
}
