using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The content that is always there: found by path, without extension, and by type.</summary>
public static class Resources
{
    /// <summary>The same object each time; nothing when there is none.</summary>
    public static T? Get<T>(string path) where T : EngineObject => throw new NotImplementedException();

    /// <summary>Every text of a folder, each with its name.</summary>
    public static IReadOnlyList<TextAsset> GetTexts(string folder) => throw new NotImplementedException();
}
