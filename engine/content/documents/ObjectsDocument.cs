using System;
using System.Collections.Generic;
using System.Text.Json;

namespace Engine;

/// <summary>
/// A parsed scene or template. It is parsed once, on any thread, and can be used to create objects several times. Errors are logged, and
/// the remaining content is still used.
/// </summary>
internal sealed class ObjectsDocument
{
    private readonly List<StoredObject> objects = [];
    private readonly HashSet<int> objectNumbers = [];
    private readonly HashSet<int> numbers = [];
    private readonly HashSet<int> lost = [];

    private ObjectsDocument(string file) => Problems = new DocumentProblems(file);

    /// <summary>All objects; parents come before their children.</summary>
    public IReadOnlyList<StoredObject> Objects => objects;

    public DocumentProblems Problems { get; }

    /// <summary>Returns whether the component with the given number couldn't be read. The error has already been logged.</summary>
    public bool IsLost(int number) => lost.Contains(number);

    /// <summary>Parses a scene or template. Throws a <see cref="FormatException"/> if the text isn't a valid document.</summary>
    public static ObjectsDocument Parse(string file, ReadOnlyMemory<byte> text)
    {
        var root = DocumentText.Parse(text);
        if (!root.TryGetProperty("objects", out var list) || list.ValueKind != JsonValueKind.Array)
            throw new FormatException("it contains no list named \"objects\"");
        var document = new ObjectsDocument(file);
        foreach (var json in list.EnumerateArray()) document.Read(json);
        return document;
    }

    private void Read(JsonElement json)
    {
        var record = new ObjectRecord();
        var place = "";
        var reader = new FieldReader((field, problem) =>
            Problems.Report(place.Length == 0 ? $"object {objects.Count + 1}, {field}" : $"{place}, {field}", problem));
        reader.Fill(record, json);
        if (json.ValueKind != JsonValueKind.Object) return;

        place = $"object \"{record.name}\"";
        if (record.parent != 0 && !objectNumbers.Contains(record.parent))
        {
            if (!IsLost(record.parent)) Problems.Report($"{place}, parent",
                $"no object with the number {record.parent} is listed before this one");
            record.parent = 0;
        }

        if (record.layer is < 0 or > 31)
        {
            Problems.Report($"{place}, layer", $"{record.layer} isn't between 0 and 31");
            record.layer = 0;
        }

        if (!numbers.Add(record.number))
        {
            Problems.Report(place, $"its number {record.number} is already used by another object or component");
            // Another object already has this number. This one gets an unused number, so that no reference can point to it.
            record.number = -1 - objects.Count;
        }

        objectNumbers.Add(record.number);
        objects.Add(new StoredObject(record, ReadComponents(json, place, reader)));
    }

    private StoredComponent[] ReadComponents(JsonElement json, string place, FieldReader reader)
    {
        var components = new List<StoredComponent>();
        if (!json.TryGetProperty("components", out var list) || list.ValueKind != JsonValueKind.Array) return [];
        foreach (var component in list.EnumerateArray())
        {
            var stored = new ComponentRecord();
            reader.Fill(stored, component);
            if (TypeLookup.Find(stored.type) is not { IsAbstract: false } type || !typeof(Component).IsAssignableFrom(type)
                || (components.Count > 0 && typeof(Transform).IsAssignableFrom(type)))
            {
                Problems.Report(place, $"unknown component type \"{stored.type}\"");
                lost.Add(stored.number);
            }
            else if (!numbers.Add(stored.number))
            {
                Problems.Report($"{place}, {type.Name}", $"its number {stored.number} is already used by another object or component");
            }
            else
            {
                components.Add(new StoredComponent(stored.number, type, stored.enabled, component.TryGetProperty("fields", out var fields)
                    ? fields : default));
            }
        }

        return [.. components];
    }
}
