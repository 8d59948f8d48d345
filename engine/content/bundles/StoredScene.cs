using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A scene in an open bundle. Its text is parsed on a worker when it is first loaded, and only then.</summary>
internal sealed class StoredScene(string file, ReadOnlyMemory<byte> text) : ISceneContent
{
    private ObjectsDocument? document;

    /// <summary>The assets that lie in the bundle for this scene alone.</summary>
    public StoredAsset[] OwnAssets { get; set; } = [];

    public string File => file;

    public void Read()
    {
        lock (this) document ??= ObjectsDocument.Parse(file, text);
    }

    public IEnumerable<float> Make()
    {
        // Assets first, one at a time, or the first component that needs a character would make all of it at once.
        // What others refer to stands after them in the file, so the way leads from the end to the beginning.
        var maker = new ObjectsMaker(document!);
        float done = 0f, all = Math.Max(1, OwnAssets.Length + document!.Objects.Count * 2);
        for (var i = OwnAssets.Length - 1; i >= 0; i--)
        {
            OwnAssets[i].Get();
            yield return ++done / all;
        }

        foreach (var _ in maker.MakeObjects()) yield return ++done / all;
        foreach (var count in maker.FillFields())
            yield return Math.Min(1f, (done + (float)count / maker.ComponentCount * document.Objects.Count) / all);
        // The scene is still asleep; it takes the objects as they are.
        foreach (var root in maker.Roots) Scenes.MoveInto(root, Scenes.ForNewObjects);
    }
}
