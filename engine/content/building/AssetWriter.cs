using System;
using System.Buffers;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;

namespace Engine;

/// <summary>Writes individual assets as files of a bundle.</summary>
internal static class AssetWriter
{
    public static string ExtensionOf(EngineObject asset) => asset switch
    {
        DataAsset => ContentFiles.Data,
        Texture2D => TextureFile.Extension,
        Texture3D => TextureFile.CubeExtension,
        AudioClip => SoundFile.Extension,
        TextAsset => ".txt",
        _ => throw new ArgumentException($"{asset} can't be stored as an asset. Only textures, sounds, texts and data assets can."),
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
        // The asset's load callback also runs during the build, so that an invalid asset reports its problems there.
        asset.OnLoaded();
        foreach (var fault in FaultsOf(asset)) builder.Report($"{path}, {asset}: {fault}");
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

    /// <summary>
    /// Returns a message for each name in the asset that doesn't exist, such as an unknown shader property. Otherwise, such mistakes would
    /// only show as missing parts in the game.
    /// </summary>
    private static IEnumerable<string> FaultsOf(DataAsset asset) => asset switch
    {
        Material { Shader: { } shader } material =>
            material.Values.Ids.Where(id => !shader.Declares(id))
                .Select(id => $"the shader {shader.Name} has no property {NameHash.NameOf(id)}. Its file lists all properties."),
        FontAsset font =>
            font.Faces.Where(static face => !File.Exists(FontFace.PathOf(face)))
                .Select(static face => $"there is no font file {face}.ttf. The font files are in engine/interface/fonts."),
        _ => [],
    };
}
