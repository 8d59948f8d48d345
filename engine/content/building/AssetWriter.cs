using System;
using System.Buffers;
using System.Linq;
using System.Text.Json;

namespace Engine;

/// <summary>Writes single assets as files of a bundle.</summary>
internal static class AssetWriter
{
    public static string ExtensionOf(EngineObject asset) => asset switch
    {
        DataAsset => ContentFiles.Data,
        Texture2D => TextureFile.Extension,
        Texture3D => TextureFile.CubeExtension,
        AudioClip => SoundFile.Extension,
        TextAsset => ".txt",
        _ => throw new ArgumentException($"{asset} cannot be stored as an asset."),
    };

    public static byte[] Write(EngineObject asset, BundlePlan bundle, string path, ContentBuilder builder) => asset switch
    {
        Texture2D texture => TextureFile.Write(texture),
        Texture3D cube => TextureFile.Write(cube),
        AudioClip clip => clip.Encode(),
        TextAsset text => text.Bytes,
        _ => WriteFields((DataAsset)asset, bundle, path, builder),
    };

    private static byte[] WriteFields(DataAsset asset, BundlePlan bundle, string path, ContentBuilder builder)
    {
        // As it will when it is loaded; an asset with a fault tells it here.
        asset.OnLoaded();
        if (asset is Material { Shader: { } shader } material)
            foreach (var unknown in material.Values.Ids.Where(id => !shader.Declares(id)))
                builder.Report($"{path}, material \"{asset.Name}\": the shader {shader.Name} has no property {NameHash.NameOf(unknown)}. Its file declares those that it has.");
        var buffer = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(buffer))
        {
            var references = new ReferenceWriter(json, bundle, path, builder);
            json.WriteStartObject();
            json.WriteString("type", TypeLookup.NameOf(asset.GetType()));
            json.WriteString("name", asset.Name);
            json.WritePropertyName("fields");
            new FieldWriter(json, references.Write).Write(asset);
            json.WriteEndObject();
        }

        return buffer.WrittenSpan.ToArray();
    }
}
