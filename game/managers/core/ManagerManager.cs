using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

/// <summary>Makes managers from their templates, which lie in bundles that are never unloaded.</summary>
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
    /// The template's component, or that of a copy in the active scene. Without any template a bare manager is made.
    /// Templates lie in open bundles, so the answer is there when the call returns.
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

    // A bundle that cannot give the template is no reason to go without the manager: the next one is asked.
    private static async Task<T?> Load<T>(BundleMapping mapping, string path) where T : EngineObject
    {
        try
        {
            return (await mapping.LoadAssetByPath<T>(path)).OrNull();
        }
        catch (Exception error)
        {
            Log.WarningNoContext("The template {0} could not be read from {1}: {2}", path, mapping.Name, error.Message);
            return null;
        }
    }

    // Bare managers do their work, too. A scene that was made in code, without any game around it, has no others.
    private static ManagerManager WithoutTemplates()
    {
        if (AssetManager.Initializer is not null)
            Log.WarningNoContext("The resource Managers/ManagerManager is missing: no manager has a template.");
        return new ManagerManager();
    }

    private Dictionary<string, BundleMapping> ByName()
    {
        var byName = new Dictionary<string, BundleMapping>(StringComparer.OrdinalIgnoreCase);
        foreach (var mapping in managerAssetBundles) byName[mapping.Name] = mapping;
        return byName;
    }
}
