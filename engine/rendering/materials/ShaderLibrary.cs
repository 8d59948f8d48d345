using System.Collections.Generic;

namespace Engine;

/// <summary>Knows all shaders that come with the engine, by name.</summary>
internal static class ShaderLibrary
{
    private static readonly Dictionary<string, Shader> Shaders = [];

    public static Shader? Find(string name) => Shaders.GetValueOrDefault(name);
}
