using System.Collections.Generic;

namespace Engine;

/// <summary>Tells each mistake in a document once, with the file, the object and the field, however often the document is used.</summary>
internal sealed class DocumentProblems(string file)
{
    private readonly HashSet<string> told = [];

    public void Report(string place, string problem)
    {
        var text = place.Length == 0 ? $"{file}: {problem}." : $"{file}, {place}: {problem}.";
        lock (told)
            if (!told.Add(text)) return;
        EngineLog.Error(text);
    }
}
