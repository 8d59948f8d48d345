using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Logs errors in a stored document, such as a scene, with the file, object and field. Each error is logged only once, even if the document
/// is used several times.
/// </summary>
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
