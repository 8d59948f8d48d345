using System.Collections.Generic;
using System.Text.Json;

namespace Engine;

/// <summary>Writes what a document refers to: a number inside it, or the path of an asset; assets that nobody
/// has added yet join the bundle.</summary>
internal sealed class ReferenceWriter(Utf8JsonWriter json, BundlePlan bundle, string file, ContentBuilder builder)
{
    /// <summary>The objects and components of the document itself.</summary>
    public Dictionary<EngineObject, int> Numbers { get; } = new(ReferenceEqualityComparer.Instance);

    /// <summary>What is being written, for reports.</summary>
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
                $"{file}{Place} refers to something that has been destroyed ({target.GetType().Name}). Refer to another one, or to none.");
            json.WriteNullValue();
            return;
        }

        if (target is Shader)
        {
            // Shaders belong to the engine, which knows them by name.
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
            $"{file}{Place} refers to {target}, which is neither in this document nor an asset of the content. "
            + "Make it a part of the same level or template, or add it to a bundle.");
        json.WriteNullValue();
    }
}
