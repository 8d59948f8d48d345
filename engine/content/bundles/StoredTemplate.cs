using System;
using System.Threading.Tasks;

namespace Engine;

/// <summary>A template in a bundle: a hierarchy outside every scene, which can be copied.</summary>
internal sealed class StoredTemplate(string path, ObjectsDocument document) : StoredAsset(path, typeof(SceneObject))
{
    /// <summary>Parses a template. Throws a <see cref="FormatException"/> if the text is invalid.</summary>
    public static StoredTemplate Parse(string path, ReadOnlyMemory<byte> text)
    {
        var document = ObjectsDocument.Parse(path, text);
        return document.Objects.Count > 0 ? new StoredTemplate(path, document) : throw new FormatException("it contains no object");
    }

    /// <summary>
    /// Compiles the copy functions in advance. Otherwise the first copy would cause a delay, perhaps in the middle of a fight.
    /// </summary>
    private void PrepareCopies()
    {
        foreach (var stored in document.Objects)
            foreach (var component in stored.Components) FieldCopier.Of(component.Type);
    }

    protected override void Make()
    {
        var maker = new ObjectsMaker(document);
        foreach (var _ in maker.MakeObjects())
        {
        }

        Settle(maker.Roots[0]);
        foreach (var _ in maker.FillFields())
        {
        }

        ShaderWarmUp.Note(maker.Roots[0]);
        if (GameLoop.Host.WorksInBackground) Task.Run(PrepareCopies);
    }
}
