/*
 * Turns object trees into one JSON document in two passes. The first numbers the objects and
 * components; the second writes the objects as a flat list in the same order, with the hierarchy
 * kept only as parent numbers. Both passes share the number table of the ReferenceWriter, which
 * also looks up references between objects there.
 */
using System.Buffers;
using System.Collections.Generic;
using System.Text.Json;

namespace Engine;

/// <summary>Writes a scene or template as a JSON document.</summary>
internal sealed class ObjectsWriter(BundlePlan bundle, string file, ContentBuilder builder)
{
    public byte[] Write(List<SceneObject> roots)
    {
        var buffer = new ArrayBufferWriter<byte>();
        // The writer must be disposed before the buffer is read, because that flushes its last
        // bytes.
        using (var json = new Utf8JsonWriter(buffer))
        {
            var references = new ReferenceWriter(json, bundle, file, builder);
            // All roots are numbered before any is written; otherwise a reference to a later
            // object would be treated as one to an asset.
            foreach (var root in roots) Number(root, references.Numbers);
            json.WriteStartObject();
            json.WriteStartArray("objects");
            foreach (var root in roots) Write(root, json, references);
            json.WriteEndArray();
            json.WriteEndObject();
        }

        return buffer.WrittenSpan.ToArray();
    }

    private static void Number(SceneObject at, Dictionary<EngineObject, int> numbers)
    {
        // Numbers start at 1, because a parent of 0 means a root. A root with two components takes
        // 1 to 3, and its first child 4.
        numbers.Add(at, numbers.Count + 1);
        foreach (var component in at.ComponentList) numbers.Add(component, numbers.Count + 1);
        foreach (var child in at.Transform.ChildList) Number(child.Object, numbers);
    }

    private static void Write(SceneObject at, Utf8JsonWriter json, ReferenceWriter references)
    {
        var writer = new FieldWriter(json, references.Write);
        var parent = at.Transform.Parent;
        json.WriteStartObject();
        writer.WriteFields(new ObjectRecord
        {
            number = references.Numbers[at],
            parent = parent is null ? 0 : references.Numbers[parent.Object],
            name = at.Name,
            tag = at.Tag,
            layer = at.Layer,
            active = at.ActiveSelf,
            position = at.Transform.LocalPosition,
            rotation = at.Transform.LocalRotation,
            scale = at.Transform.LocalScale,
        });
        json.WriteStartArray("components");
        foreach (var component in at.ComponentList)
        {
            // Set before the fields are written, so that problems with their references name this
            // component.
            references.Place = $", object \"{at.Name}\", {component.GetType().Name},";
            json.WriteStartObject();
            writer.WriteFields(new ComponentRecord
            {
                number = references.Numbers[component], type = TypeLookup.NameOf(component.GetType()), enabled = component.Enabled
            });
            json.WritePropertyName("fields");
            writer.Write(component);
            json.WriteEndObject();
        }

        json.WriteEndArray();
        json.WriteEndObject();
        // Children follow after their parent's JSON object is closed, so they aren't nested in it.
        foreach (var child in at.Transform.ChildList) Write(child.Object, json, references);
    }
}
