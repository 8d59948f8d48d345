using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A scene in an open bundle. Its text is parsed on a worker when it is first loaded, and only then.</summary>
internal sealed class StoredScene(string file, ReadOnlyMemory<byte> text) : ISceneContent
{
    private ObjectsDocument? document;

    public void Read()
    {
        lock (this) document ??= ObjectsDocument.Parse(file, text);
    }

    public IEnumerable<float> Make()
    {
        var maker = new ObjectsMaker(document!);
        float objects = Math.Max(document!.Objects.Count, 1);
        foreach (var count in maker.MakeObjects()) yield return 0.5f * count / objects;
        float components = Math.Max(maker.ComponentCount, 1);
        foreach (var count in maker.FillFields()) yield return 0.5f + 0.5f * count / components;
        // The scene is still asleep; it takes the objects as they are.
        foreach (var root in maker.Roots) Scenes.MoveInto(root, Scenes.ForNewObjects);
    }
}
