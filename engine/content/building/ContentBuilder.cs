using System;
using System.Collections.Generic;
using System.IO;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// The workshop: takes scenes, templates and assets that code has made, checks them, and packs them into bundles.
/// What is wrong is collected in <see cref="Problems"/>, and nothing is written until that is empty.
/// </summary>
public sealed class ContentBuilder
{
    private readonly Dictionary<string, BundlePlan> bundles = [];
    // By identity: data assets may call others equal that are not the same.
    private readonly Dictionary<EngineObject, BundleItem> items = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<string> paths = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<string> problems = [];

    public ContentBuilder() => Resources = new BundlePlan(this, Engine.Resources.FileName);

    /// <summary>True while objects are made for content, so that each new component first finds its companions.</summary>
    internal static bool IsBuilding { get; private set; }

    /// <summary>What is always there. It is packed last, so that it may hold what the bundles turned out to need.</summary>
    public BundlePlan Resources { get; }

    public IReadOnlyCollection<BundlePlan> Bundles => bundles.Values;
    public IReadOnlyList<string> Problems => problems;

    /// <summary>Looks at each component once its fields are set, and answers what is wrong with it.</summary>
    public Func<Component, IEnumerable<string>>? Check { get; set; }

    /// <summary>Has the last word on a template before it is packed.</summary>
    public Action<SceneObject>? FinishTemplate { get; set; }

    /// <summary>The tags that the game knows. When there are any, an object with another one is a fault.</summary>
    public ISet<string> Tags { get; } = new HashSet<string>();

    /// <summary>The bundle of this name, in lower case as its file will be called.</summary>
    public BundlePlan Bundle(string name)
    {
        name = name.ToLowerInvariant();
        if (!bundles.TryGetValue(name, out var bundle)) bundles.Add(name, bundle = new BundlePlan(this, name));
        return bundle;
    }

    /// <summary>Packs all bundles; from now on their needs are known, and only resources may be added.</summary>
    public void Pack()
    {
        Watch(() =>
        {
            foreach (var bundle in bundles.Values) bundle.WriteItems();
        });
        Parallel.ForEach(bundles.Values, static bundle => bundle.Pack());
    }

    /// <summary>Writes everything into a folder, which <see cref="PackagedData"/> can then open. Raises an error with
    /// all problems if there are any.</summary>
    public void Write(string folder, string bundleFolder = "AssetBundles")
    {
        Pack();
        Watch(() => Resources.Pack());
        foreach (var needed in Resources.Dependencies)
            Report($"The resources refer to something in the bundle {needed.Name}, which may not be open.");
        if (problems.Count > 0)
            throw new InvalidDataException(
                $"The content has {problems.Count} faults:{Environment.NewLine}{string.Join(Environment.NewLine, problems)}");
        Directory.CreateDirectory(Path.Combine(folder, bundleFolder));
        WriteChanged(Path.Combine(folder, Resources.Name), Resources.Pack());
        foreach (var bundle in bundles.Values) WriteChanged(Path.Combine(folder, bundleFolder, bundle.Name), bundle.Pack());
    }

    /// <summary>A file that is the same as before keeps its time, so that nobody copies or opens it anew.</summary>
    private static void WriteChanged(string path, byte[] content)
    {
        if (File.Exists(path) && new FileInfo(path).Length == content.Length && File.ReadAllBytes(path).AsSpan().SequenceEqual(content))
            return;
        File.WriteAllBytes(path, content);
    }

    /// <summary>Adds a fault that stops the writing.</summary>
    public void Report(string problem)
    {
        if (!problems.Contains(problem)) problems.Add(problem);
    }

    internal BundleItem? ItemOf(EngineObject asset) => items.GetValueOrDefault(asset);

    internal void Register(BundleItem item)
    {
        if (!paths.Add(item.Path)) Report($"Two things are called {item.Path}. Give one of them another name.");
        if (item.Asset is not null && !items.TryAdd(item.Asset, item))
            Report($"{item.Path} stands in the content already, as {items[item.Asset].Path}.");
    }

    /// <summary>Runs a builder in the workshop: its objects sleep, and hear when their fields are set.</summary>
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

    /// <summary>What anyone complains of while content is made is a fault of the content.</summary>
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

    /// <summary>Who is to walk from the start has to stand on the scene's mesh.</summary>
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
                Report($"{file}, object \"{walker.Name}\": it stands beside the walkable mesh, at {walker.Transform.Position}, "
                    + "and could not go anywhere. Put it on a floor.");
    }

    private void Inspect(SceneObject at, string file)
    {
        if (Layers.NameOf(at.Layer).Length == 0)
            Report($"{file}, object \"{at.Name}\": the layer {at.Layer} has no name. Take one of the game's own.");
        if (Tags.Count > 0 && at.Tag != SceneObject.Untagged && !Tags.Contains(at.Tag))
            Report($"{file}, object \"{at.Name}\": there is no tag \"{at.Tag}\". There are {string.Join(", ", Tags)}.");
        foreach (var component in at.ComponentList)
        {
            component.OnEdited();
            if (Check is null) continue;
            foreach (var problem in Check(component)) Report($"{file}, object \"{at.Name}\", {component.GetType().Name}: {problem}");
        }

        foreach (var child in at.Transform.ChildList) Inspect(child.Object, file);
    }
}
