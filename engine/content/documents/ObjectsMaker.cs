using System;
using System.Collections.Generic;
using System.Reflection;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Creates the objects of a document, inactive and outside every scene. All objects are created before their fields are set, because fields
/// can refer to any object.
/// </summary>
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

    /// <summary>The objects without a parent, in the order of the document.</summary>
    public List<SceneObject> Roots { get; } = [];

    /// <summary>Creates one object per step and returns the number of objects so far.</summary>
    public IEnumerable<int> MakeObjects()
    {
        for (var i = 0; i < document.Objects.Count; i++)
        {
            Make(document.Objects[i]);
            yield return i + 1;
        }
    }

    /// <summary>Sets the fields of one component per step and returns the number of completed components.</summary>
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
                document.Problems.Report(stored.ToString(),
                    $"the component {component.Type.Name} can't be created: {error.InnerException ?? error}");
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
            // Setting fields can run code of the component. An exception there must not stop the loading of the scene.
            document.Problems.Report($"object \"{component.Name}\", {component.GetType().Name}", error.ToString());
            // A new reader is needed, because the old one still contains the path of the field at which the exception occurred.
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
            if (!document.IsLost(number)) problem = $"it refers to the number {json}, which no object or component in this file has";
            return null;
        }

        if (type.IsInstanceOfType(target)) return target;
        problem = $"it refers to {target}, which isn't a {type.Name}";
        return null;
    }
}
