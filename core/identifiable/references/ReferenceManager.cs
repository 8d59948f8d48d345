/*
 * Turns engine objects into one-byte IDs when a state is written and resolves those IDs when it is
 * read. GetId and the matching getters try GlobalReferences first; for objects and scene objects
 * they then use the arrays of a scene's ReferenceManager. That manager comes from GetInstance,
 * which caches it per scene in a static table that a CleanStart callback empties. A lookup that
 * fails ends in 0 or null rather than an exception, so callers must expect null.
 */
using System;
using System.Diagnostics.CodeAnalysis;
using System.Linq;
using System.Runtime.CompilerServices;
using Engine;
using QuenbyCore.LegacyManagers;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Reference;

/// <summary>
/// Converts assets and objects to a signed byte for saved states, and back: negative for the project's tables, positive for those of a
/// scene, and 0 for null. Materials and textures are only in the project's tables.
/// </summary>
public sealed class ReferenceManager : Component
{
    // Weak keys, so that the entry of an unloaded scene is removed.
    private static readonly ConditionalWeakTable<Scene, ReferenceManager> Instances = [];
    private static GlobalReferences? globalReferences;

    /// <summary>
    /// An entry's ID in these two arrays is its index plus one, so inserting or reordering entries
    /// changes what existing saves refer to. Index 126 is the last that can get an ID.
    /// </summary>
    public SceneObject?[]? sceneObjects;
    public EngineObject?[]? objects;

    static ReferenceManager() => CleanStart.Register(static () =>
    {
        Instances.Clear();
        globalReferences = null;
    });

    /// <summary>
    /// Loaded on first use and then kept. If the asset can't be found, empty tables take its place,
    /// so project lookups miss instead of failing on null.
    /// </summary>
    public static GlobalReferences GlobalReferences =>
        globalReferences.OrNull() ?? (globalReferences = Resources.Get<GlobalReferences>("Reference/Global") ?? new GlobalReferences());

    /// <summary>Returns the reference tables of a scene, even if the component hasn't started yet.</summary>
    public static ReferenceManager? GetInstance(Scene scene)
    {
        // A cached manager may have been destroyed while its scene is still there, hence the
        // Exists check; the search below then replaces the entry. A search that finds nothing
        // isn't cached, so the next call searches again.
        if (Instances.TryGetValue(scene, out var known) && known.Exists()) return known;
        var placed = SceneObjectUtility.FindComponentsInScene<ReferenceManager>(scene).FirstOrDefault();
        if (placed is not null) Instances.AddOrUpdate(scene, placed);
        return placed;
    }

    /// <summary>
    /// Looks only in the cache: a manager placed in the scene counts once GetInstance,
    /// EnsureExistence or its own OnStart has registered it.
    /// </summary>
    public static bool HasInstance(Scene scene) => Instances.TryGetValue(scene, out var known) && known.Exists();

    /// <summary>Adds a manager with empty tables if the scene has none.</summary>
    public static void EnsureExistence(Scene scene)
    {
        if (GetInstance(scene) is not null) return;
        var made = new SceneObject(nameof(ReferenceManager)).Add<ReferenceManager>();
        ManagerRoot.Add(made.Transform, ManagerEnvironmentType.Scene);
        Instances.AddOrUpdate(scene, made);
    }

    /// <summary>
    /// The argument's declared type picks the overload and with it the table. The same number means
    /// different entries in different tables, so each value must be read with the matching Read
    /// method. One byte is written even for null or an unlisted asset, which keeps the reader
    /// aligned.
    /// </summary>
    public static void Write(IWriter writer, EngineObject? obj) => writer.Write(GetId(obj));
    public static void Write(IWriter writer, SceneObject? sceneObject) => writer.Write(GetId(sceneObject));
    public static void Write(IWriter writer, Material? material) => writer.Write(GetId(material));
    public static void Write(IWriter writer, Texture? texture) => writer.Write(GetId(texture));

    /// <summary>
    /// Reads an ID and returns its object. <paramref name="context"/> is any object or component of the scene whose ID table is used.
    /// </summary>
    public static EngineObject? ReadObject(IReader reader, EngineObject? context) => GetObject(reader.ReadSByte(), context);

    public static SceneObject? ReadSceneObject(IReader reader, EngineObject? context) => GetSceneObject(reader.ReadSByte(), context);
    public static Material? ReadMaterial(IReader reader) => GetMaterial(reader.ReadSByte());
    public static Texture? ReadTexture(IReader reader) => GetTexture(reader.ReadSByte());

    public static sbyte GetId(EngineObject? obj)
    {
        if (!IsThere(obj, nameof(obj))) return 0;
        return GlobalReferences.TryGetId(obj, out var id) ? id : GetLocalId(GetInstance(Scenes.Active)?.objects, obj, nameof(objects));
    }

    public static sbyte GetId(SceneObject? sceneObject)
    {
        if (!IsThere(sceneObject, nameof(sceneObject))) return 0;
        if (GlobalReferences.TryGetId(sceneObject, out var id)) return id;
        return GetLocalId(sceneObject.Scene is { } scene ? GetInstance(scene)?.sceneObjects : null, sceneObject, nameof(sceneObjects));
    }

    public static sbyte GetId(Material? material)
    {
        sbyte id = 0;
        // TryGetId sets the ID to 0 when it fails, so null and unlisted materials both return 0.
        if (IsThere(material, nameof(material)) && !GlobalReferences.TryGetId(material, out id)) LogNotFound("material", material.Name);
        return id;
    }

    public static sbyte GetId(Texture? texture)
    {
        sbyte id = 0;
        if (IsThere(texture, nameof(texture)) && !GlobalReferences.TryGetId(texture, out id)) LogNotFound("texture", texture.Name);
        return id;
    }

    public static EngineObject? GetObject(sbyte id, EngineObject? context)
    {
        // A context with a scene is required even for a negative ID, which is then found without
        // the scene's table.
        if (!HasScene(context, out var scene) || !IsId(id, "object")) return null;
        return GlobalReferences.TryGet(id, out EngineObject? found)
            ? found : GetLocal(GetInstance(scene)?.objects, id, nameof(objects), "object");
    }

    public static SceneObject? GetSceneObject(sbyte id, EngineObject? context)
    {
        if (!HasScene(context, out var scene) || !IsId(id, "game object")) return null;
        return GlobalReferences.TryGet(id, out SceneObject? found)
            ? found : GetLocal(GetInstance(scene)?.sceneObjects, id, nameof(sceneObjects), "game object");
    }

    public static Material? GetMaterial(sbyte id)
    {
        Material? material = null;
        if (IsId(id, "material") && !GlobalReferences.TryGet(id, out material)) LogNotFound("material", id);
        return material;
    }

    public static Texture? GetTexture(sbyte id)
    {
        Texture? texture = null;
        if (IsId(id, "texture") && !GlobalReferences.TryGet(id, out texture)) LogNotFound("texture", id);
        return texture;
    }

    protected override void OnStart()
    {
        // GetInstance registers this manager if the scene has none yet, so a lone manager passes
        // here. Otherwise the one registered first stays and this one is destroyed.
        if (ReferenceEquals(GetInstance(Object.Scene!), this)) return;
        // With two reference managers, a save can't tell which of them an ID refers to.
        if (sceneObjects is { Length: > 0 } || objects is { Length: > 0 })
            EngineLog.Error("Multiple Reference Managers in scene. This is CRITICAL!", this);
        else EngineLog.Warning("Multiple Reference Managers in scene.", this);
        Destroy();
    }

    private static sbyte GetLocalId<T>(T?[]? table, T asset, string tableName) where T : EngineObject
    {
        if (!HasTable(table, tableName)) return 0;
        var index = Array.IndexOf(table, asset);
        // Index 0 becomes 1 and index 126 becomes 127. Index 127 would give 128, which wraps to
        // -128, an ID of the project's tables, so it counts as not found. Of duplicate entries,
        // IndexOf finds the first.
        if (index is >= 0 and < sbyte.MaxValue) return (sbyte)(index + 1);
        LogNotFound("object", asset.Name);
        return 0;
    }

    private static T? GetLocal<T>(T?[]? table, sbyte id, string tableName, string kind) where T : EngineObject
    {
        if (!HasTable(table, tableName)) return null;
        // With three entries, IDs 1 to 3 read indexes 0 to 2. ID 4 is logged, and so is a negative
        // ID that the project's table couldn't resolve. An empty entry gives null without a
        // message.
        if (id > 0 && id <= table.Length) return table[id - 1].OrNull();
        EngineLog.Error($"can not get local {kind} with id: {id}");
        return null;
    }

    private static bool IsThere([NotNullWhen(true)] EngineObject? asset, string argument)
    {
        if (asset.Exists()) return true;
        EngineLog.Error($"argument '{argument}' may not be null");
        return false;
    }

    private static bool HasScene(EngineObject? context, [NotNullWhen(true)] out Scene? scene)
    {
        // Only scene objects and components lead to a scene; another asset, such as a material,
        // gives false without a log entry.
        scene = IsThere(context, nameof(context)) ? (context as SceneObject ?? (context as Component)?.Object)?.Scene : null;
        return scene is not null;
    }

    private static bool IsId(sbyte id, string kind)
    {
        // GetId uses 0 for null and for assets it can't find, so such a reference is read back as
        // null, with an error in the log.
        if (id != 0) return true;
        EngineLog.Error($"can not get {kind} with id: 0");
        return false;
    }

    private static bool HasTable<T>([NotNullWhen(true)] T?[]? table, string name)
    {
        if (table is not null) return true;
        EngineLog.Error($"{name} is null");
        return false;
    }

    private static void LogNotFound(string kind, object which) => EngineLog.Error($"{kind}: '{which}' was not found");
}
