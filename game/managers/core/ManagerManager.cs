using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

/// <summary>Creates managers from their templates, which are in bundles that are never unloaded.</summary>
public sealed class ManagerManager : DataAsset
{
    public const string MobileVariantName = "mobile";
    private const string TemplateExtension = ".template";

    private static ManagerManager? instance;

    public BundleMapping[] managerAssetBundles = [];
    private Dictionary<string, BundleMapping>? managerBundles;

    static ManagerManager() => CleanStart.Register(static () => instance = null);

    public static ManagerManager Instance => instance ??= Resources.Get<ManagerManager>("Managers/ManagerManager") ?? WithoutTemplates();

    public static Dictionary<string, BundleMapping> ManagerAssetBundles => Instance.managerBundles ??= Instance.ByName();

    public static Task<T?> CreateManager<T>() where T : Component => CreateManager<T>("");
    public static Task<T?> CreateManager<T>(string variant) where T : Component => CreateManager<T>(variant, true);
    public static Task<T?> CreateManager<T>(string variant, bool instantiate) where T : Component =>
        CreateManager<T>(typeof(T), variant, instantiate);

    /// <summary>
    /// Loads a manager's template, and copies it into the active scene if requested. Without a template, an empty manager is created. The
    /// bundles are already open, so the result is available when the call returns.
    /// </summary>
    public static async Task<T?> CreateManager<T>(Type type, string variant, bool instantiate) where T : Component
    {
        var templateName = variant.Length == 0 ? type.Name : $"{type.Name}+{variant}";
        if (ManagerAssetBundles.TryGetValue(templateName, out var own))
        {
            var template = await Load<SceneObject>(own, templateName);
            if (template?.Get(type) is T component) return instantiate ? component.Copy() : component;
            if (template is not null && !instantiate) return null;
        }

        foreach (var mapping in ManagerAssetBundles.Values)
            if (await Load<T>(mapping, templateName + TemplateExtension) is { } found) return instantiate ? found.Copy() : found;
        return (T)new SceneObject(type.Name).Add(type);
    }

    // If one bundle can't load the template, the next bundle is searched, because the manager would otherwise be missing.
    private static async Task<T?> Load<T>(BundleMapping mapping, string path) where T : EngineObject
    {
        try
        {
            return (await mapping.LoadAssetByPath<T>(path)).OrNull();
        }
        catch (Exception error)
        {
            Log.WarningNoContext("The template {0} can't be read from the bundle {1}: {2}", path, mapping.Name, error.Message);
            return null;
        }
    }

    // Managers also work without templates, for example in scenes that are created in code.
    private static ManagerManager WithoutTemplates()
    {
        if (AssetManager.Initializer is not null)
            Log.WarningNoContext("Managers can't be created from templates, because the resource Managers/ManagerManager is missing.");
        return new ManagerManager();
    }

    private Dictionary<string, BundleMapping> ByName()
    {
        var byName = new Dictionary<string, BundleMapping>(StringComparer.OrdinalIgnoreCase);
        foreach (var mapping in managerAssetBundles) byName[mapping.Name] = mapping;
        return byName;
    }
}
