using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A scene in an open bundle. The text is parsed on a worker thread when the scene is first loaded.</summary>
internal sealed class StoredScene(string file, ReadOnlyMemory<byte> text) : ISceneContent
{
    private ObjectsDocument? document;

    /// <summary>The bundle's assets that are used only by this scene.</summary>
    public StoredAsset[] OwnAssets { get; set; } = [];

    public string File => file;

    public void Read()
    {
        lock (this) document ??= ObjectsDocument.Parse(file, text);
    }

    public IEnumerable<float> Make()
    {
        // Creates one asset per step. Otherwise the first component that refers to a character would create all of the character's assets
        // in a single step. The loop runs backwards, because the assets that an asset refers to come after it.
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
        // The scene isn't active yet, so no callbacks are called here.
        foreach (var root in maker.Roots) Scenes.MoveInto(root, Scenes.ForNewObjects);
    }
}
