using System;
using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>Finds the engine's shaders by name. Their files are in "rendering/shaders" and are embedded in the program.</summary>
internal static class ShaderLibrary
{
    private const string Folder = "shaders/";
    private static readonly Dictionary<string, string> Files = FindFiles();
    private static readonly Dictionary<string, Shader> Shaders = [];

    public static IEnumerable<string> Names => Files.Keys;

    public static Shader? Find(string name)
    {
        if (Shaders.TryGetValue(name, out var shader)) return shader;
        if (!Files.TryGetValue(name, out var file)) return null;
        return Shaders[name] = Shader.FromText(file, Read(file)!);
    }

    /// <summary>Returns the text of a file, or null. The name has no path, as in the include statements of shaders.</summary>
    public static string? Read(string file)
    {
        using var stream = typeof(ShaderLibrary).Assembly.GetManifestResourceStream(Folder + file);
        if (stream is null) return null;
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }

    private static Dictionary<string, string> FindFiles()
    {
        // A shader's first line declares its name. Files without one are only included by others.
        const string first = "#pragma shader ";
        var files = new Dictionary<string, string>();
        foreach (var resource in typeof(ShaderLibrary).Assembly.GetManifestResourceNames())
        {
            if (!resource.StartsWith(Folder, StringComparison.Ordinal)) continue;
            using var reader = new StreamReader(typeof(ShaderLibrary).Assembly.GetManifestResourceStream(resource)!);
            if (reader.ReadLine() is { } line && line.StartsWith(first, StringComparison.Ordinal))
                files.Add(line[first.Length..].Trim(), resource[Folder.Length..]);
        }

        return files;
    }
}
