using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;

namespace Engine;

/// <summary>
/// The identifiers by which saves refer to a scene's components. A text file next to the content's source stores them, so that each
/// component keeps its identifier in every build.
/// </summary>
public sealed class IdentifierFile
{
    private readonly string path;
    private readonly SortedDictionary<string, short> numbers = new(StringComparer.Ordinal);

    /// <summary>
    /// Reads the file if it exists. Throws a <see cref="FormatException"/> for invalid lines, for numbers below 1 and for duplicate
    /// numbers.
    /// </summary>
    public IdentifierFile(string path)
    {
        this.path = path;
        if (!File.Exists(path)) return;
        var taken = new HashSet<short>();
        foreach (var line in File.ReadLines(path))
        {
            if (line.Split('\t') is not [var number, var place] || !short.TryParse(number, CultureInfo.InvariantCulture, out var identifier)
                || identifier <= 0)
                throw new FormatException($"{path}: invalid line \"{line}\". Expected an identifier above 0, a tab and an object path.");
            if (!taken.Add(identifier))
                throw new FormatException(
                    $"{path}: the identifier {identifier} is used twice. Delete the newer line; the next build assigns a new identifier.");
            numbers[place] = identifier;
        }
    }

    /// <summary>
    /// Assigns an identifier, starting from 1, to each component of the scene that needs one. Identifiers of removed components stay in the
    /// file, because a new component would otherwise load the old one's state from existing saves. Returns the objects that have the same
    /// path and can't be distinguished.
    /// </summary>
    public IReadOnlyList<string> Assign(IReadOnlyList<SceneObject> roots, Func<Component, bool> needsOne, Action<Component, short> give)
    {
        var places = new Dictionary<string, Component>();
        var twins = new List<string>();
        foreach (var root in roots) Collect(root, "", places, twins, needsOne);

        var taken = new HashSet<short>(numbers.Values);
        short next = 1;
        foreach (var (place, component) in places)
        {
            if (!numbers.TryGetValue(place, out var number))
            {
                while (!taken.Add(next)) next = checked((short)(next + 1));
                numbers.Add(place, number = next);
            }

            give(component, number);
        }

        return twins;
    }

    public void Save()
    {
        if (numbers.Count == 0) return;
        var lines = new List<string>();
        foreach (var (place, number) in numbers) lines.Add(string.Create(CultureInfo.InvariantCulture, $"{number}\t{place}"));
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllLines(path, lines);
    }

    /// <summary>
    /// Collects the components that need an identifier, by their path: the names of the parents and the object, and the component's class.
    /// A number is added if the path isn't unique.
    /// </summary>
    private static void Collect(SceneObject at, string above, Dictionary<string, Component> places, List<string> twins,
        Func<Component, bool> needsOne)
    {
        var path = $"{above}/{at.Name.Replace('\t', ' ')}";
        foreach (var component in at.ComponentList)
        {
            if (!needsOne(component)) continue;
            var place = $"{path}:{component.GetType().Name}";
            var count = 2;
            var unique = place;
            while (!places.TryAdd(unique, component))
            {
                if (places[unique].Object != at && !twins.Contains(path)) twins.Add(path);
                unique = string.Create(CultureInfo.InvariantCulture, $"{place}#{count++}");
            }
        }

        foreach (var child in at.Transform.ChildList) Collect(child.Object, path, places, twins, needsOne);
    }
}
