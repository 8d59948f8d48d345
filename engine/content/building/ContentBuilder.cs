using System;
using System.Collections.Generic;
using System.IO;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// Packs scenes, templates and assets created by code into bundles. All faults are collected in <see cref="Problems"/>; files are written
/// only if there are none.
/// </summary>
public sealed class ContentBuilder
{
    private readonly Dictionary<string, BundlePlan> bundles = [];
    // Compared by reference, because different data assets can be equal by value.
    private readonly Dictionary<EngineObject, BundleItem> items = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<string> paths = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<string> problems = [];

    public ContentBuilder() => Resources = new BundlePlan(this, Engine.Resources.FileName);

    /// <summary>Whether content is being built. New components then search for the components they need on the same object.</summary>
    internal static bool IsBuilding { get; private set; }

    /// <summary>
    /// The bundle that is always loaded. It is packed last, so that it can contain data about the other bundles' dependencies.
    /// </summary>
    public BundlePlan Resources { get; }

    public IReadOnlyCollection<BundlePlan> Bundles => bundles.Values;
    public IReadOnlyList<string> Problems => problems;

    /// <summary>Checks a component after its fields are set, and returns its problems.</summary>
    public Func<Component, IEnumerable<string>>? Check { get; set; }

    /// <summary>Called for each template just before it is packed, for final changes.</summary>
    public Action<SceneObject>? FinishTemplate { get; set; }

    /// <summary>
    /// The tags that objects may have. Any other tag is reported as a problem. If this set is empty, all tags are allowed.
    /// </summary>
    public ISet<string> Tags { get; } = new HashSet<string>();

    /// <summary>Returns a bundle, and creates it if necessary. Its name is converted to lower case, like the file name.</summary>
    public BundlePlan Bundle(string name)
    {
        name = name.ToLowerInvariant();
        if (!bundles.TryGetValue(name, out var bundle)) bundles.Add(name, bundle = new BundlePlan(this, name));
        return bundle;
    }

    /// <summary>
    /// Packs all bundles except <see cref="Resources"/>. After this call, the dependencies of the packed bundles are known, and new assets
    /// can only be added to <see cref="Resources"/>.
    /// </summary>
    public void Pack()
    {
        Watch(() =>
        {
            foreach (var bundle in bundles.Values) bundle.WriteItems();
        });
        Parallel.ForEach(bundles.Values, static bundle => bundle.Pack());
    }

    /// <summary>
    /// Writes all files to a folder, which <see cref="PackagedData"/> can open. Throws an exception with all problems if there are any.
    /// </summary>
    public void Write(string folder, string bundleFolder = "AssetBundles")
    {
        Pack();
        Watch(() => Resources.Pack());
        foreach (var needed in Resources.Dependencies)
            Report(
                $"The resources refer to an asset in the bundle {needed.Name}, which isn't always loaded. "
                + "Move the asset to the resources.");
        if (problems.Count > 0)
            throw new InvalidDataException(
                $"The content has {problems.Count} errors:{Environment.NewLine}{string.Join(Environment.NewLine, problems)}");
        Directory.CreateDirectory(Path.Combine(folder, bundleFolder));
        WriteChanged(Path.Combine(folder, Resources.Name), Resources.Pack());
        foreach (var bundle in bundles.Values) WriteChanged(Path.Combine(folder, bundleFolder, bundle.Name), bundle.Pack());
    }

    /// <summary>
    /// Writes a file only if its content has changed. Otherwise the timestamp stays the same, so that the file isn't copied or loaded
    /// again.
    /// </summary>
    private static void WriteChanged(string path, byte[] content)
    {
        if (File.Exists(path) && new FileInfo(path).Length == content.Length && File.ReadAllBytes(path).AsSpan().SequenceEqual(content))
            return;
        File.WriteAllBytes(path, content);
    }

    /// <summary>Adds a problem, which prevents the files from being written.</summary>
    public void Report(string problem)
    {
        if (!problems.Contains(problem)) problems.Add(problem);
    }

    internal BundleItem? ItemOf(EngineObject asset) => items.GetValueOrDefault(asset);

    internal void Register(BundleItem item)
    {
        if (!paths.Add(item.Path)) Report($"Two assets are named {item.Path}. Rename one of them.");
        if (item.Asset is not null && !items.TryAdd(item.Asset, item))
            Report($"{item.Path} is the same asset as {items[item.Asset].Path}. Add it only once.");
    }

    /// <summary>
    /// Runs a builder and returns the root objects it has created. The objects stay inactive; <see cref="Component.OnEdited"/> is called
    /// once their fields are set.
    /// </summary>
    internal List<SceneObject> Make(string name, Action build)
    {
        var scene = new Scene(name);
        var outer = IsBuilding;
        IsBuilding = true;
        try
        {
            Watch(() =>
            {
                Scenes.Fill(scene, build);
                Destruction.Run();
                foreach (var root in scene.Roots) Inspect(root, name);
                InspectWalkers(scene.Roots, name);
            });
        }
        finally
        {
            IsBuilding = outer;
        }

        return [.. scene.Roots];
    }

    /// <summary>Runs an action and reports all warnings and errors that are logged meanwhile as problems of the content.</summary>
    private void Watch(Action work)
    {
        EngineLog.Written += Note;
        try
        {
            work();
        }
        finally
        {
            EngineLog.Written -= Note;
        }

        void Note(LogEntry entry)
        {
            if (entry.Level != LogLevel.Info) Report(entry.ToString());
        }
    }

    /// <summary>Checks that all enabled navigation agents stand on the scene's navmesh.</summary>
    private void InspectWalkers(IReadOnlyList<SceneObject> roots, string file)
    {
        var (meshes, walkers) = (new List<NavigationMesh>(), new List<NavigationAgent>());
        foreach (var root in roots)
        {
            root.GetAllInChildren(meshes);
            root.GetAllInChildren(walkers);
        }

        if (meshes.Count == 0) return;
        foreach (var walker in walkers)
            if (walker.Enabled && !walker.HasGroundOn(meshes[0].Walkable))
                Report($"{file}, object \"{walker.Name}\": it is outside the navmesh, at {walker.Transform.Position}, "
                    + "and couldn't move. Place it on walkable ground.");
    }

    private void Inspect(SceneObject at, string file)
    {
        if (Layers.NameOf(at.Layer).Length == 0)
            Report($"{file}, object \"{at.Name}\": unknown layer {at.Layer}. Use a layer from the class GameLayers.");
        if (Tags.Count > 0 && at.Tag != SceneObject.Untagged && !Tags.Contains(at.Tag))
            Report($"{file}, object \"{at.Name}\": unknown tag \"{at.Tag}\". Known tags: {string.Join(", ", Tags)}.");
        foreach (var component in at.ComponentList)
        {
            component.OnEdited();
            if (Check is null) continue;
            foreach (var problem in Check(component)) Report($"{file}, object \"{at.Name}\", {component.GetType().Name}: {problem}");
        }

        foreach (var child in at.Transform.ChildList) Inspect(child.Object, file);
    }
}
