using System.Collections.Generic;

namespace Engine;

/// <summary>
/// The stored content of a scene, which is loaded in two steps. If either throws an exception, the scene isn't opened and loading has
/// failed.
/// </summary>
internal interface ISceneContent
{
    /// <summary>Reads and parses the content. Called on a worker thread, so it must not access scene objects.</summary>
    void Read();

    /// <summary>
    /// Creates the scene's objects on the main thread, step by step over several frames. Returns the progress (0 to 1) after each step. The
    /// objects stay inactive until the scene opens.
    /// </summary>
    IEnumerable<float> Make();
}
