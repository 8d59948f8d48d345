using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;

namespace Engine;

/// <summary>Finds types of the game's own assemblies by name.</summary>
public static class TypeLookup
{
    private static readonly ConcurrentDictionary<string, Type?> Known = new();
    private static readonly Lazy<Assembly[]> Modules = new(FindModules);
    private static readonly Lazy<Type[]> Types = new(static () => [.. Modules.Value.SelectMany(static module => module.GetTypes())]);

    /// <summary>All types of the game's own assemblies. Loads the assemblies on first use.</summary>
    public static IReadOnlyList<Type> Own => Types.Value;

    /// <summary>Returns the type with the name "Namespace.Class, Assembly", or null. A version or other suffix is ignored.</summary>
    public static Type? Find(string qualifiedName) => Known.GetOrAdd(qualifiedName, static name => Search(name));

    /// <summary>Returns the name by which <see cref="Find"/> finds the type.</summary>
    public static string NameOf(Type type) => $"{type.FullName}, {type.Assembly.GetName().Name}";

    private static Type? Search(string name)
    {
        try
        {
            return Type.GetType(name, FindModule, typeResolver: null, throwOnError: false);
        }
        catch (Exception error) when (error is ArgumentException or IOException or BadImageFormatException or TypeLoadException)
        {
            // The text isn't a valid type name.
            return null;
        }
    }

    private static Assembly? FindModule(AssemblyName name)
    {
        var own = Array.Find(Modules.Value, module => module.GetName().Name == name.Name);
        if (own is not null) return own;
        // All loaded assemblies are searched, because generic types of the game can have type arguments from the .NET libraries.
        var present = Array.Find(AppDomain.CurrentDomain.GetAssemblies(), module => module.GetName().Name == name.Name);
        if (present is not null || name.Name is null) return present;
        // The assemblies of levels are named only in the stored content, so they are loaded when one of their types is first needed.
        var asked = Assembly.Load(name.Name);
        return Array.Exists(asked.GetReferencedAssemblies(), static reference =>
            reference.Name == typeof(TypeLookup).Assembly.GetName().Name) ? asked : null;
    }

    /// <summary>
    /// Returns the engine and all assemblies that reference it, including those in the program folder that aren't loaded yet.
    /// </summary>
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

    /// <summary>Checks the references of an assembly without loading it, because most libraries don't belong to the game.</summary>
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
