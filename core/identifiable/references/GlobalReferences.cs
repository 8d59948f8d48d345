using System;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace QuenbyCore.Reference;

/// <summary>
/// Tables of the assets that saved states can refer to. An asset's ID in a save depends on its position in the table: -1 for the first
/// entry, -2 for the second, and so on. Entries may therefore only be appended.
/// </summary>
public sealed class GlobalReferences : DataAsset
{
    private const int MostEntries = 128;

    public EngineObject?[] objects = [];
    public SceneObject?[] templates = [];
    public Material?[] materials = [];
    public Texture?[] textures = [];

    public bool TryGetId(EngineObject? asset, out sbyte id) => TryGetId(objects, asset, out id);
    public bool TryGetId(SceneObject? template, out sbyte id) => TryGetId(templates, template, out id);
    public bool TryGetId(Material? material, out sbyte id) => TryGetId(materials, material, out id);
    public bool TryGetId(Texture? texture, out sbyte id) => TryGetId(textures, texture, out id);

    public bool TryGet(sbyte id, [NotNullWhen(true)] out EngineObject? asset) => TryGet(objects, id, out asset);
    public bool TryGet(sbyte id, [NotNullWhen(true)] out SceneObject? template) => TryGet(templates, id, out template);
    public bool TryGet(sbyte id, [NotNullWhen(true)] out Material? material) => TryGet(materials, id, out material);
    public bool TryGet(sbyte id, [NotNullWhen(true)] out Texture? texture) => TryGet(textures, id, out texture);

    /// <summary>Returns the ID of a table index, or 0 if the index is out of range.</summary>
    public static sbyte IndexToId(int index)
    {
        if (index is >= 0 and < MostEntries) return (sbyte)~index;
        EngineLog.Error($"Index {index} is not within id range");
        return 0;
    }

    public static int IdToIndex(int id) => ~id;

    private static bool TryGetId<T>(T?[] table, T? asset, out sbyte id) where T : EngineObject
    {
        var index = asset.Exists() ? Array.IndexOf(table, asset) : -1;
        id = index < 0 ? (sbyte)0 : IndexToId(index);
        return id != 0;
    }

    private static bool TryGet<T>(T?[] table, sbyte id, [NotNullWhen(true)] out T? asset) where T : EngineObject
    {
        asset = id < 0 && IdToIndex(id) < table.Length ? table[IdToIndex(id)].OrNull() : null;
        return asset is not null;
    }
}
