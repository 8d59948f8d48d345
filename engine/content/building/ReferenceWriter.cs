using System.Collections.Generic;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Writes the references of a document: the number of an object in the same document, or the path of an asset. Assets that aren't in any
/// bundle yet are added to the document's bundle.
/// </summary>
internal sealed class ReferenceWriter(Utf8JsonWriter json, BundlePlan bundle, string file, ContentBuilder builder)
{
    /// <summary>The objects and components of this document, with their numbers.</summary>
    public Dictionary<EngineObject, int> Numbers { get; } = new(ReferenceEqualityComparer.Instance);

    /// <summary>The object and component being written, for error messages.</summary>
    public string Place { get; set; } = "";

    public void Write(EngineObject target)
    {
        if (Numbers.TryGetValue(target, out var number))
        {
            json.WriteNumberValue(number);
            return;
        }

        if (target.IsDestroyed)
        {
            builder.Report(
                $"{file}{Place} refers to a destroyed object of type {target.GetType().Name}. Remove or replace the reference.");
            json.WriteNullValue();
            return;
        }

        if (target is Shader)
        {
            // Shaders are part of the engine and are referred to by name.
            json.WriteStartObject();
            json.WriteString("shader", target.Name);
            json.WriteEndObject();
            return;
        }

        if (target is Component component)
        {
            WriteTemplateComponent(component);
            return;
        }

        var item = builder.ItemOf(target);
        if (item is null && target is DataAsset or Texture2D or Texture3D or AudioClip or TextAsset) item = bundle.AddInner(target, file);
        if (item is null) Refuse(target);
        else Write(item);
    }

    private void WriteTemplateComponent(Component component)
    {
        var item = builder.ItemOf(component.Object);
        if (item is null || component.Object.Get(component.GetType()) != component)
        {
            Refuse(component);
            return;
        }

        json.WriteStartObject();
        json.WritePropertyName("asset");
        Write(item);
        json.WriteString("component", TypeLookup.NameOf(component.GetType()));
        json.WriteEndObject();
    }

    private void Write(BundleItem item)
    {
        bundle.Need(item.Bundle);
        json.WriteStringValue(item.Path);
    }

    private void Refuse(EngineObject target)
    {
        builder.Report(
            $"{file}{Place} refers to {target}, which is neither in the same file nor an asset. "
            + "Add it to the same level or template, or to a bundle.");
        json.WriteNullValue();
    }
}
