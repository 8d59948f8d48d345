using System;
using System.Collections.Generic;
using System.Reflection;
using System.Text.Json;

namespace Engine;

/// <summary>Makes the objects of a document, asleep and outside every scene: first all of them, then their
/// fields, which may refer anywhere.</summary>
internal sealed class ObjectsMaker
{
    private readonly ObjectsDocument document;
    private readonly Dictionary<int, EngineObject> made = [];
    private readonly List<(Component Component, StoredComponent Stored)> unfilled = [];
    private FieldReader reader;
    private Component? filling;

    public ObjectsMaker(ObjectsDocument document)
    {
        this.document = document;
        reader = MakeReader();
    }

    /// <summary>The objects without a parent, in order.</summary>
    public List<SceneObject> Roots { get; } = [];

    /// <summary>Makes one object after the other and answers how many stand.</summary>
    public IEnumerable<int> MakeObjects()
    {
        for (var i = 0; i < document.Objects.Count; i++)
        {
            Make(document.Objects[i]);
            yield return i + 1;
        }
    }

    /// <summary>Fills one component after the other and answers how many are complete.</summary>
    public IEnumerable<int> FillFields()
    {
        for (var i = 0; i < unfilled.Count; i++)
        {
            Fill(unfilled[i].Component, unfilled[i].Stored.Fields);
            yield return i + 1;
        }
    }

    public int ComponentCount => unfilled.Count;

    private void Make(StoredObject stored)
    {
        var record = stored.Record;
        var to = new SceneObject(record.name, stored.TransformType, scene: null);
        to.SetUp(record.parent == 0 ? null : ((SceneObject)made[record.parent]).Transform, record.tag, record.layer, record.active);
        to.Transform.SetUp(record.position, record.rotation, record.scale);
        if (record.parent == 0) Roots.Add(to);
        made[record.number] = to;
        foreach (var component in stored.Components)
        {
            try
            {
                var added = typeof(Transform).IsAssignableFrom(component.Type)
                    ? to.Transform : to.AddBare(component.Type, component.Enabled);
                made[component.Number] = added;
                unfilled.Add((added, component));
            }
            catch (Exception error) when (error is TargetInvocationException or MissingMethodException)
            {
                document.Problems.Report(stored.ToString(), $"a {component.Type.Name} cannot be made: {error.InnerException ?? error}");
            }
        }
    }

    private void Fill(Component component, JsonElement fields)
    {
        filling = component;
        AbsentFields.Fill(component);
        try
        {
            if (fields.ValueKind != JsonValueKind.Undefined) reader.Fill(component, fields);
        }
        catch (Exception error)
        {
            // Content may run code of the component here, which must not end the load.
            document.Problems.Report($"object \"{component.Name}\", {component.GetType().Name}", error.ToString());
            // The old one still stands where the error has thrown it out.
            reader = MakeReader();
        }
    }

    private FieldReader MakeReader() =>
        new((field, problem) => document.Problems.Report($"object \"{filling!.Name}\", {filling.GetType().Name}.{field}", problem), Find);

    private EngineObject? Find(JsonElement json, Type type, out string? problem)
    {
        if (json.ValueKind != JsonValueKind.Number) return StoredAssets.Find(json, type, out problem);
        problem = null;
        var number = json.TryGetInt32(out var value) ? value : -1;
        if (!made.TryGetValue(number, out var target))
        {
            if (!document.IsLost(number)) problem = $"it refers to {json}, which is not in this document";
            return null;
        }

        if (type.IsInstanceOfType(target)) return target;
        problem = $"it refers to {target}, which is no {type.Name}";
        return null;
    }
}
