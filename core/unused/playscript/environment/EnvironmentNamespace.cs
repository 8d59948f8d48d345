/*
 * Builds and searches the tree of names that the library offers to expressions. GetRootNamespace
 * enumerates GetMembers, which finds the marked static members by reflection, and Add puts each
 * into the namespace of its path, creating missing levels. ROOT_NAMESPACE does this at its first
 * use and keeps the tree, on which GetNamespace and List work.
 */
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Text;
using Engine;

namespace QuenbyCore.PlayScript;

/// <summary>A namespace of the library: members marked with <see cref="EnvironmentMemberAttribute"/>, and sub-namespaces.</summary>
public sealed class EnvironmentNamespace(string name)
{
    /// <summary>
    /// Private members are found too if they carry the attribute.
    /// </summary>
    private const BindingFlags OwnStatic = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.DeclaredOnly;

    private static EnvironmentNamespace? root;

    /// <summary>The root namespace, which never changes.</summary>
    public static EnvironmentNamespace ROOT_NAMESPACE => root ??= GetRootNamespace();

    public string Name { get; } = name;
    public Dictionary<string, EnvironmentNamespace> Subnamespaces { get; } = [];
    /// <summary>
    /// A list, because overloads share a name, such as Abs for float and for int.
    /// </summary>
    public List<EnvironmentMember> Members { get; } = [];

    /// <summary>Returns the namespace at a path such as "Math/Scalar".</summary>
    public static EnvironmentNamespace GetNamespace(string? @namespace) => ROOT_NAMESPACE.GetNamespaceInternal(@namespace);

    /// <summary>Creates a new root namespace with all members of the library.</summary>
    public static EnvironmentNamespace GetRootNamespace()
    {
        var built = new EnvironmentNamespace("");
        foreach (var member in GetMembers()) built.Add(member);
        return built;
    }

    /// <summary>Returns all marked members of the game's assemblies, which are searched during enumeration.</summary>
    public static IEnumerable<NamespacedMember> GetMembers()
    {
        foreach (var type in TypeLookup.Own)
        {
            // Static members of an open generic type can't be read or called, since its type
            // arguments are unknown.
            if (type.ContainsGenericParameters) continue;
            foreach (var member in type.GetMembers(OwnStatic))
            {
                if (member.GetCustomAttribute<EnvironmentMemberAttribute>() is not { } attribute) continue;
                // Splits at the last slash: "Math/Scalar/PI" has it at index 11, which gives the
                // path "Math/Scalar" and the name "PI". Without a slash, cut is -1 and the whole
                // text is the name.
                var cut = attribute.Namespace.LastIndexOf('/');
                var path = cut < 0 ? "" : attribute.Namespace[..cut];
                var found = EnvironmentMemberInfoMember.Create(attribute.Namespace[(cut + 1)..], $"Namespace: {path}",
                    attribute.Description, member, null);
                yield return new NamespacedMember(found, path);
            }
        }
    }

    /// <summary>Returns a list of all namespaces with the number of their members.</summary>
    public static string List() => ROOT_NAMESPACE.ListInternal("");

    /// <summary>
    /// A missing level throws a KeyNotFoundException, whereas GetCreateNamespaceInternal adds it.
    /// </summary>
    public EnvironmentNamespace GetNamespaceInternal(string? @namespace) =>
        Levels(@namespace).Aggregate(this, static (branch, level) => branch.Subnamespaces[level]);

    public EnvironmentNamespace GetCreateNamespaceInternal(string? @namespace)
    {
        var branch = this;
        foreach (var level in Levels(@namespace))
        {
            if (!branch.Subnamespaces.TryGetValue(level, out var next))
                branch.Subnamespaces.Add(level, next = new EnvironmentNamespace(level));
            branch = next;
        }

        return branch;
    }

    public void Add(EnvironmentMember member, string? @namespace) => GetCreateNamespaceInternal(@namespace).Members.Add(member);
    public void Add(NamespacedMember namespacedMember) => Add(namespacedMember.Member, namespacedMember.Namespace);

    public string ListInternal(string prefix)
    {
        // With an empty prefix, the path is the name alone, so that it doesn't begin with a slash.
        var path = prefix.Length == 0 ? Name : $"{prefix}/{Name}";
        var text = new StringBuilder($"{path}: {Members.Count} Members\r\n");
        foreach (var branch in Subnamespaces.Values) text.Append(branch.ListInternal(path));
        return text.ToString();
    }

    /// <summary>
    /// Null or empty text gives no levels, so callers stay at their starting namespace; Split would
    /// return one empty level.
    /// </summary>
    private static string[] Levels(string? @namespace) => string.IsNullOrEmpty(@namespace) ? [] : @namespace.Split('/');

    public readonly record struct NamespacedMember(EnvironmentMember Member, string Namespace);
}
