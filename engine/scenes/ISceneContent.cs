using System.Collections.Generic;

namespace Engine;

/// <summary>What a scene is made of, on its way from a file to the world. Errors in either step end the load as failed.</summary>
internal interface ISceneContent
{
    /// <summary>Reads and parses. Runs on a worker, so it touches no scene object.</summary>
    void Read();

    /// <summary>
    /// Makes the scene's objects on the main thread, piece by piece over several frames, and answers after each piece how
    /// much of the whole stands (0 to 1). The objects land in the new scene and sleep until it opens.
    /// </summary>
    IEnumerable<float> Make();
}
