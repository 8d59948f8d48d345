using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Identifiable;
using QuenbyCore.ProjectSettings;
using QuenbyCore.Utility;
using Version = QuenbyCore.Versioning.Version;

namespace Vimbrel.Content;

/// <summary>Builds the game's content and writes it to the folder from which the game runs.</summary>
public sealed class Workshop
{
    /// <summary>The version of the save format that this build writes.</summary>
    private const int PersistenceVersion = 7;

    private readonly ContentBuilder builder = new();
    private readonly string identifierFolder;
    private readonly List<IdentifierFile> identifiers = [];
    private readonly List<string> neverUnloaded = [];
    private readonly Dictionary<string, byte[]> files = [];
    private readonly Dictionary<BundlePlan, BundleMapping> mappings = [];
    private readonly Dictionary<string, AssetLookup.Reference> references = [];
    private readonly HashSet<string> shownTexts = new(StringComparer.Ordinal);

    /// <param name="identifierFolder">Folder that stores the identifiers of all saved objects between builds, with one file per
    /// level.</param>
    public Workshop(string identifierFolder)
    {
        this.identifierFolder = identifierFolder;
        builder.Check = Check;
        builder.FinishTemplate = LeaveUnsaved;
        builder.Tags.UnionWith([.. TagUtility.TAG_NAMES, CompanionManager.COMPANION_TAG]);
    }

    /// <summary>The ids of all texts in the components that have been built so far.</summary>
    public IReadOnlySet<string> ShownTexts => shownTexts;

    /// <summary>The bundle for assets that several levels share, which is never unloaded.</summary>
    public BundlePlan Shared => Keep("shared");

    /// <summary>Assets that are always available by their path: settings, texts, lists.</summary>
    public BundlePlan Resources => builder.Resources;

    /// <summary>Returns a bundle that is loaded when it is needed.</summary>
    public BundlePlan Bundle(string name) => builder.Bundle(name);

    /// <summary>
    /// Returns the mapping by which the game finds a bundle. Its dependencies are filled in when everything has been packed.
    /// </summary>
    public BundleMapping MappingOf(BundlePlan bundle)
    {
        if (!mappings.TryGetValue(bundle, out var mapping)) mappings.Add(bundle, mapping = new BundleMapping { fullName = bundle.Name });
        return mapping;
    }

    /// <summary>Adds a file that is copied unchanged to the output folder, such as a video.</summary>
    public void AddFile(string path, byte[] content) => files.Add(path, content);

    /// <summary>Returns a bundle that is loaded at the start and never unloaded.</summary>
    public BundlePlan Keep(string name)
    {
        var bundle = builder.Bundle(name);
        if (!neverUnloaded.Contains(bundle.Name)) neverUnloaded.Add(bundle.Name);
        return bundle;
    }

    /// <summary>Adds a template that is loaded only on demand, through the returned reference.</summary>
    public BundleReference Later(BundlePlan bundle, string path, Func<SceneObject> build)
    {
        bundle.AddTemplate(path, build);
        var file = path + ContentFiles.Template;
        var name = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(file)));
        references.Add(name, new AssetLookup.Reference([name], file, bundle.Name, [nameof(SceneObject)]));
        return new BundleReference(name);
    }

    /// <summary>Packs a level into its own bundle.</summary>
    public void Add(Level level)
    {
        var roots = builder.Bundle(level.Name).AddScene(level.Name, level.BuildAll);
        if (!roots.Any(static root => root.GetInChildren<Camera>(includeInactive: true) is not null))
            builder.Report($"The level {level.Name} has no camera. Create one with Scenery.Eye.");
        foreach (var sound in SoundsFromCorner(roots))
            builder.Report(
                $"{level.Name}: the sound {sound.Name} would be heard from the corner of the level, because its object is at (0, 0, 0). "
                + "Place the object where it is seen, or pass the sound's position to Voice.");
        // Unreachable ground is only reported as a warning, because it may be intended.
        foreach (var place in Reachability.PlacesOutOfReach(roots))
            Console.WriteLine(
                $"content/worlds: warning VC0002: {level.Name}: the ground at {place} can't be reached from any entrance. "
                + "Connect it to reachable ground, or remove its navmesh.");
        var numbers = new IdentifierFile(Path.Combine(identifierFolder, level.Name + ".txt"));
        identifiers.Add(numbers);
        var twins = numbers.Assign(
            roots,
            // Components that exist only once per level have fixed negative identifiers. All other components get their identifiers here.
            static component => component is IIdentifiable { Identifier: >= 0 },
            static (component, number) => ((IIdentifiable)component).Identifier = number);
        foreach (var twin in twins)
            builder.Report(
                $"{level.Name}: two saved objects have the path {twin}, so saves can't distinguish them. Rename one of them.");
    }

    /// <summary>Writes the whole game. Throws an exception that lists all errors.</summary>
    public void Write(string folder, string firstLevel)
    {
        builder.Pack();
        var data = DataAsset.Create<AssetManagerData>();
        foreach (var bundle in builder.Bundles)
        {
            var mapping = MappingOf(bundle);
            mapping.inclusiveDependencies.AddRange(bundle.Closure.Select(MappingOf));
            data.allBundles.Add(mapping);
            if (neverUnloaded.Contains(bundle.Name)) data.neverUnloadedBundles.Add(mapping);
        }

        var start = mappings.FirstOrDefault(pair => pair.Key.Name.Equals(firstLevel, StringComparison.OrdinalIgnoreCase)).Value
            ?? throw new InvalidDataException($"The game should start with the level {firstLevel}, which doesn't exist.");
        data.applicationStartTarget = new SceneMapping(firstLevel, start) { Name = firstLevel };
        Resources.Add(AssetManagerData.DATA_RESOURCE_PATH, data);
        Resources.Add(AssetLookup.LOOKUP_PATH, new TextAsset(AssetLookup.Compress(AssetLookup.Serialize(references))));
        Resources.Add(AssetInitializerLoadOrder.RESOURCES_PATH, new TextAsset(QuenbyJsonUtility.ToJson(StartUp.Steps())));
        Resources.Add($"Storage/{nameof(PersistenceSettings)}.persistenceVersion", new TextAsset($"{PersistenceVersion}"));
        Resources.Add(Version.VERSION_RESOURCE_PATH, StartUp.BuildRecord(PersistenceVersion));
        Resources.Add("Version", new TextAsset(StartUp.VersionText));
        builder.Write(folder);
        foreach (var (path, content) in files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, path))!);
            File.WriteAllBytes(Path.Combine(folder, path), content);
        }

        foreach (var level in identifiers) level.Save();
    }

    /// <summary>
    /// Returns the sounds of objects at the level's origin that are invisible or seen elsewhere. An object at the origin is seen elsewhere
    /// if the vertices of its meshes already contain its place in the level.
    /// </summary>
    private static IEnumerable<AudioSource> SoundsFromCorner(IEnumerable<SceneObject> roots)
    {
        var sounds = new List<AudioSource>();
        foreach (var root in roots) root.GetAllInChildren(sounds, includeInactive: true);
        return sounds.Where(static sound => sound.SpatialBlend > 0f && sound.Transform.Position == default
            && !(sound.Transform.Parent is { } parent && IsFoundAtOrigin(parent.Object)));
    }

    /// <summary>Whether the player finds an object at the level's origin. Items have no mesh before the game runs.</summary>
    private static bool IsFoundAtOrigin(SceneObject thing)
    {
        var parts = new List<MeshRenderer>();
        thing.GetAllInChildren(parts, includeInactive: true);
        return parts.Count == 0 ? thing.Get<Interactable>() is not null
            : parts.Exists(static part => part.Bounds.ClosestPoint(default).Length < 1f);
    }

    /// <summary>Excludes the parts of a template from saves, because only the objects of a level are saved.</summary>
    private static void LeaveUnsaved(SceneObject template)
    {
        var parts = new List<IIdentifiable>();
        template.GetAllInChildren(parts, includeInactive: true);
        foreach (var part in parts)
            if (part.Identifier == 0) part.Identifier = (short)Identifier.Ignore;
    }

    /// <summary>
    /// Returns the errors of a component: those that it reports itself, and null fields that aren't declared as nullable.
    /// </summary>
    private IEnumerable<string> Check(Component component)
    {
        foreach (var field in component.GetType().GetFields())
            if (typeof(EngineObject).IsAssignableFrom(field.FieldType) && field.GetValue(component) is null
                && new NullabilityInfoContext().Create(field).ReadState == NullabilityState.NotNull)
                yield return $"its field \"{field.Name}\" isn't set. Set it where the object is created.";
        if (component is MeshRenderer && component.Get<MeshFilter>()?.SharedMesh is null)
            yield return "it has no mesh. Add a MeshFilter with a mesh.";
        foreach (var output in OutputsOf(component))
            for (var i = 0; i < output.collection.Length; i++)
                if (output.collection[i]?.Target is null)
                    yield return $"wire {i + 1} of its output \"{output.name}\" has no receiver. Set one, or remove the wire.";
        // After a load, a sender repeats the states of all its outputs, and each receiver reacts only to the first of them.
        foreach (var wires in OutputsOf(component).SelectMany(static output => output)
            .Where(static wire => wire is { targetType: BehaviourTargetType.Activate, target: not null })
            .GroupBy(static wire => wire.target))
            if (wires.Count() > 1)
                yield return $"it activates \"{wires.Key!.Name}\" through {wires.Count()} wires, of which only the first has an effect "
                    + "after a save has been loaded. Use a separate ActivatableRelay for each of the others.";
        foreach (var id in TextsOf(component))
        {
            shownTexts.Add(id);
            if (!Texts.Contains(id)) yield return $"unknown text ID {id}. Add it to all tables in content/texts, or use another ID.";
        }

        if ((component as IErrorCheck)?.ErrorCheck(null) is not { } complaints) yield break;
        foreach (var line in complaints.ToString().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            yield return $"{line}. Correct it where the object is created.";
    }

    /// <summary>
    /// Returns the ids of the texts that a component shows, including those of nested objects, such as the texts of a question.
    /// </summary>
    private static IEnumerable<string> TextsOf(object holder) =>
        holder.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public).Select(field => field.GetValue(holder))
            .SelectMany(static value => value switch
        {
            Localization text => [text],
            Localization[] texts => texts.Select(static text => (string)text),
            Collectible[] pictures => pictures.SelectMany(TextsOf),
            PopupMenuComponent.PopupOptions or SceneManager.SceneNames => TextsOf(value),
            _ => (IEnumerable<string>)[],
        });

    /// <summary>Returns the signals that a component sends, including those of nested objects, such as its steps.</summary>
    private static IEnumerable<BehaviourTriggerCollection> OutputsOf(object holder) =>
        holder.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public).Select(field => field.GetValue(holder))
            .SelectMany(static value => value switch
        {
            BehaviourTriggerCollection output => [output],
            object?[] parts =>
                parts.Where(static part => part is not null and not EngineObject).SelectMany(static part => OutputsOf(part!)),
            _ => [],
        });
}
