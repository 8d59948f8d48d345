using System;
using System.Collections.Generic;
using System.Text.Json;

namespace Engine;

/// <summary>A data asset with its fields.</summary>
internal sealed class StoredData : StoredAsset
{
    // Assets that refer to one another in a circle are all filled before the first of them hears of it.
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

    /// <summary>Raises a <see cref="FormatException"/> when the text is no data asset of a known type.</summary>
    public static StoredData Parse(string path, ReadOnlyMemory<byte> text)
    {
        var root = DocumentText.Parse(text);
        var typeName = root.TryGetProperty("type", out var type) && type.ValueKind == JsonValueKind.String ? type.GetString()! : "";
        if (TypeLookup.Find(typeName) is not { IsAbstract: false } known || !typeof(DataAsset).IsAssignableFrom(known))
            throw new FormatException($"there is no asset type \"{typeName}\"");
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
            // It is made only once, and the text of all animations fills many megabytes.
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
