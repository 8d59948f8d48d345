using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;

namespace Engine;

/// <summary>Finds the game's own types by name, over all its modules.</summary>
public static class TypeLookup
{
    private static readonly ConcurrentDictionary<string, Type?> Known = new();
    private static readonly Lazy<Assembly[]> Modules = new(FindModules);
    private static readonly Lazy<Type[]> Types = new(static () => [.. Modules.Value.SelectMany(static module => module.GetTypes())]);

    /// <summary>Every type of our own modules, all of which are loaded first.</summary>
    public static IReadOnlyList<Type> Own => Types.Value;

    /// <summary>The type called "namespace.Class, Module", or nothing. What may follow, such as a version, does not count.</summary>
    public static Type? Find(string qualifiedName) => Known.GetOrAdd(qualifiedName, static name => Search(name));

    /// <summary>The name by which <see cref="Find"/> knows a type.</summary>
    public static string NameOf(Type type) => $"{type.FullName}, {type.Assembly.GetName().Name}";

    private static Type? Search(string name)
    {
        try
        {
            return Type.GetType(name, FindModule, typeResolver: null, throwOnError: false);
        }
        catch (Exception error) when (error is ArgumentException or IOException or BadImageFormatException or TypeLoadException)
        {
            // The text is no name of a type at all.
            return null;
        }
    }

    private static Assembly? FindModule(AssemblyName name)
    {
        var own = Array.Find(Modules.Value, module => module.GetName().Name == name.Name);
        if (own is not null) return own;
        // Generic types of ours may have the runtime's as arguments.
        var present = Array.Find(AppDomain.CurrentDomain.GetAssemblies(), module => module.GetName().Name == name.Name);
        if (present is not null || name.Name is null) return present;
        // Levels are known by nothing but the stored content: their module joins when the first of its types is asked for.
        var asked = Assembly.Load(name.Name);
        return Array.Exists(asked.GetReferencedAssemblies(), static reference =>
            reference.Name == typeof(TypeLookup).Assembly.GetName().Name) ? asked : null;
    }

    /// <summary>Our modules are the engine and all that is built on it, also those beside the program that its code never names.</summary>
    private static Assembly[] FindModules()
    {
        var engine = typeof(TypeLookup).Assembly;
        var found = new List<Assembly> { engine };
        foreach (var module in AppDomain.CurrentDomain.GetAssemblies())
            if (!module.IsDynamic && Array.Exists(module.GetReferencedAssemblies(), reference => reference.Name == engine.GetName().Name))
                found.Add(module);
        foreach (var file in Directory.EnumerateFiles(AppContext.BaseDirectory, "*.dll"))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            if (!found.Exists(module => module.GetName().Name == name) && RefersTo(file, engine.GetName().Name!))
                found.Add(Assembly.Load(new AssemblyName(name)));
        }

        return [.. found];
    }

    /// <summary>Looks into a library without loading it: most of them are not ours.</summary>
    private static bool RefersTo(string file, string module)
    {
        using var library = new PEReader(File.OpenRead(file));
        if (!library.HasMetadata) return false;
        var metadata = library.GetMetadataReader();
        foreach (var reference in metadata.AssemblyReferences)
            if (metadata.StringComparer.Equals(metadata.GetAssemblyReference(reference).Name, module)) return true;
        return false;
    }
}
