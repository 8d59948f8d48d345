using System;
using System.Collections.Generic;
using System.Text.Json;

namespace Engine;

internal sealed class StoredData : StoredAsset
{
    // Assets whose fields have been filled, but which haven't been notified yet. If assets refer to each other in a circle, all of them are
    // filled before the first one is notified.
    private static readonly List<DataAsset> Filled = [];
    private static int depth;

    private readonly string name;
    private readonly DocumentProblems problems;
    private JsonElement fields;

    private StoredData(string path, Type type, string name, JsonElement fields) : base(path, type)
    {
        this.name = name;
        this.fields = fields;
        problems = new DocumentProblems(path);
    }

    static StoredData() => CleanStart.Register(static () =>
    {
        Filled.Clear();
        depth = 0;
    });

    /// <summary>Parses a data asset. Throws a <see cref="FormatException"/> if the text is invalid or its type is unknown.</summary>
    public static StoredData Parse(string path, ReadOnlyMemory<byte> text)
    {
        var root = DocumentText.Parse(text);
        var typeName = root.TryGetProperty("type", out var type) && type.ValueKind == JsonValueKind.String ? type.GetString()! : "";
        if (TypeLookup.Find(typeName) is not { IsAbstract: false } known || !typeof(DataAsset).IsAssignableFrom(known))
            throw new FormatException($"unknown asset type \"{typeName}\"");
        var name = root.TryGetProperty("name", out var text2) && text2.ValueKind == JsonValueKind.String ? text2.GetString()! : "";
        return new StoredData(path, known, name, root.TryGetProperty("fields", out var fields) ? fields : default);
    }

    protected override void Make()
    {
        var asset = (DataAsset)Fields.Create(Type);
        asset.Name = name;
        Settle(asset);
        depth++;
        try
        {
            AbsentFields.Fill(asset);
            if (fields.ValueKind != JsonValueKind.Undefined)
                new FieldReader((field, problem) => problems.Report(field, problem), StoredAssets.Find).Fill(asset, fields);
        }
        finally
        {
            // Releases the asset's JSON text, because the texts of all animations would occupy many megabytes.
            fields = default;
            depth--;
        }

        Filled.Add(asset);
        if (depth > 0) return;
        DataAsset[] complete = [.. Filled];
        Filled.Clear();
        foreach (var each in complete) Guard.Call(each.OnLoaded);
    }
}
