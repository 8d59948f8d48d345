using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;

namespace Engine;

/// <summary>A bundle that is being built: its files in order, and which other bundles they need.</summary>
public sealed class BundlePlan
{
    // The same content gives the same file, whenever it is built.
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

    /// <summary>Smaller files, or files that open faster.</summary>
    public bool Compress { get; set; } = true;

    /// <summary>The other bundles that this one refers to directly, once it is packed.</summary>
    public IReadOnlyList<BundlePlan> Dependencies => dependencies;

    /// <summary>The bundle itself and all that it needs, directly or indirectly.</summary>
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

    /// <summary>Adds a data asset, a texture, a sound or a text; the path has no extension.</summary>
    public T Add<T>(string path, T asset) where T : EngineObject
    {
        if (asset.Name.Length == 0) asset.Name = Path.GetFileName(path);
        Add(new BundleItem(this, path + AssetWriter.ExtensionOf(asset), asset, () => AssetWriter.Write(asset, this, path, builder)));
        return asset;
    }

    /// <summary>Adds a template: the builder answers its root or a component of it.</summary>
    public T AddTemplate<T>(string path, Func<T> build) where T : EngineObject
    {
        T made = null!;
        var file = path + ContentFiles.Template;
        var roots = builder.Make(file, () => made = build());
        if (roots.Count != 1) builder.Report($"{file}: a template has one object at its root, not {roots.Count}.");
        foreach (var root in roots) Scenes.MoveInto(root, null);
        Add(new BundleItem(this, file, roots[0], () =>
        {
            builder.FinishTemplate?.Invoke(roots[0]);
            return new ObjectsWriter(this, file, builder).Write(roots);
        }));
        return made;
    }

    /// <summary>Adds a scene, which is loaded by its name.</summary>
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

    /// <summary>Adds a file as it is, with its extension.</summary>
    public void AddFile(string path, byte[] content) => Add(new BundleItem(this, path, null, () => content));

    /// <summary>An asset that only others refer to lies beside the first of them.</summary>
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

    /// <summary>Writes the documents of all that it holds. The list grows meanwhile: what they refer to joins it.</summary>
    internal void WriteItems()
    {
        while (packed is null && written.Count < items.Count) written.Add(items[written.Count].Write());
    }

    /// <summary>Makes one file of it. Once its items are written, any thread may do that.</summary>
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
        if (packed is not null) throw new InvalidOperationException($"The bundle {Name} is packed already; {item.Path} comes too late.");
        items.Add(item);
        builder.Register(item);
    }
}
