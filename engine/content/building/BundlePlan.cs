using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;

namespace Engine;

/// <summary>A bundle that is being built, with its files in order and its dependencies.</summary>
public sealed class BundlePlan
{
    // A fixed timestamp, so that the same content always results in an identical file.
    private static readonly DateTimeOffset NoTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly ContentBuilder builder;
    private readonly List<BundleItem> items = [];
    private readonly List<BundlePlan> dependencies = [];
    private readonly List<byte[]> written = [];
    private byte[]? packed;

    internal BundlePlan(ContentBuilder builder, string name)
    {
        this.builder = builder;
        Name = name;
    }

    public string Name { get; }

    /// <summary>Whether the files are compressed. Uncompressed files are larger, but open faster.</summary>
    public bool Compress { get; set; } = true;

    /// <summary>The other bundles that this one refers to directly. Complete once the bundle is packed.</summary>
    public IReadOnlyList<BundlePlan> Dependencies => dependencies;

    /// <summary>This bundle and all its direct and indirect dependencies.</summary>
    public IReadOnlyList<BundlePlan> Closure
    {
        get
        {
            var closure = new List<BundlePlan> { this };
            for (var i = 0; i < closure.Count; i++)
                foreach (var needed in closure[i].dependencies)
                    if (!closure.Contains(needed)) closure.Add(needed);
            return closure;
        }
    }

    /// <summary>Adds a data asset, texture, sound or text. The path has no extension.</summary>
    public T Add<T>(string path, T asset) where T : EngineObject
    {
        if (asset.Name.Length == 0) asset.Name = Path.GetFileName(path);
        Add(new BundleItem(this, path + AssetWriter.ExtensionOf(asset), asset, () => AssetWriter.Write(asset, this, path, builder)));
        return asset;
    }

    /// <summary>Adds a template, given by its root object or one of its components.</summary>
    public T AddTemplate<T>(string path, Func<T> build) where T : EngineObject
    {
        T made = null!;
        var file = path + ContentFiles.Template;
        var roots = builder.Make(file, () => made = build());
        if (roots.Count != 1) builder.Report($"{file}: a template must have exactly one root object, but has {roots.Count}.");
        foreach (var root in roots) Scenes.MoveInto(root, null);
        Add(new BundleItem(this, file, roots[0], () =>
        {
            builder.FinishTemplate?.Invoke(roots[0]);
            return new ObjectsWriter(this, file, builder).Write(roots);
        }));
        return made;
    }

    public IReadOnlyList<SceneObject> AddScene(string name, Action build)
    {
        var file = name + ContentFiles.Scene;
        var roots = builder.Make(file, () =>
        {
            build();
            StillPieces.Merge([.. Scenes.ForNewObjects.Roots]);
            SortedTriangles.Sort(Scenes.ForNewObjects.Roots);
        });
        Add(new BundleItem(this, file, null, () => new ObjectsWriter(this, file, builder).Write(roots)));
        return roots;
    }

    /// <summary>Adds a file with unchanged content. The path includes the extension.</summary>
    public void AddFile(string path, byte[] content) => Add(new BundleItem(this, path, null, () => content));

    /// <summary>Adds an asset that wasn't added explicitly. Its path is derived from the first file that refers to it.</summary>
    internal BundleItem AddInner(EngineObject asset, string owner)
    {
        var path = $"{owner.Split('#')[0]}#{items.Count}";
        var item = new BundleItem(this, path + AssetWriter.ExtensionOf(asset), asset, () => AssetWriter.Write(asset, this, path, builder));
        Add(item);
        return item;
    }

    internal void Need(BundlePlan other)
    {
        if (other != this && other != builder.Resources && !dependencies.Contains(other)) dependencies.Add(other);
    }

    /// <summary>Writes the content of all items, including referenced assets that are added meanwhile.</summary>
    internal void WriteItems()
    {
        while (packed is null && written.Count < items.Count) written.Add(items[written.Count].Write());
    }

    /// <summary>Packs all items into one file. Can be called on any thread once the items are written.</summary>
    internal byte[] Pack()
    {
        if (packed is not null) return packed;
        WriteItems();
        var stream = new MemoryStream();
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        {
            for (var i = 0; i < items.Count; i++)
            {
                var entry = archive.CreateEntry(items[i].Path, Compress ? CompressionLevel.Optimal : CompressionLevel.NoCompression);
                entry.LastWriteTime = NoTime;
                using var file = entry.Open();
                file.Write(written[i]);
            }
        }

        written.Clear();
        return packed = stream.ToArray();
    }

    private void Add(BundleItem item)
    {
        if (packed is not null) throw new InvalidOperationException(
            $"{item.Path} can't be added, because the bundle {Name} is already packed.");
        items.Add(item);
        builder.Register(item);
    }
}
