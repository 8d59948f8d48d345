/*
 * Rewrites the saved visibility of bridge renderers in two levels of world 3. Each FixW03 relay
 * method first compares the chunk's id with its own level and returns false, without writing, for
 * another one. For its own level it hides a fixed group of renderers, then reads the first byte of
 * each relay's block as an index that decides which further renderers are visible.
 */
using System;
using QuenbyCore.State;

/// <summary>
/// Corrects an error of save version 6, in which bridges could be visible although they didn't exist. Sets their visibility again, based on
/// the saved states of their relays.
/// </summary>
public static class SaveVersion6Utility
{
    private static readonly short[]
        StairRenderers = [5036, 5031, 5034],
        StoneRenderers = [4380, 4465, 4468],
        LightRenderers = [4480, 4476, 4473, 4477, 4471, 4472, 4478, 4474, 4470, 4479, 4469, 4475];

    private static readonly (short Id, short Renderer)[] StairRelays = [(2417, 5032), (2612, 5035), (2367, 5033)];
    private static readonly (short Id, short Renderer1, short Renderer2)[] StoneRelays = [(1455, 4381, 4382), (2199, 4467, 4466)];

    private static readonly (short Id, short Renderer1, short Renderer2)[] LightRelays =
        [(2063, 4476, 4473), (1998, 4471, 4472), (1288, 4474, 4470), (1529, 4469, 4475)];

    public static bool FixW03_L01Relays(SaveChunk chunk)
    {
        if ((SceneIdentifier)chunk.Id != SceneIdentifier.W03_L01) return false;
        SwitchOff(chunk, StairRenderers);
        // Index 1 shows the renderer and 0 hides it. With no saved relay or another index, the
        // renderer keeps its saved state.
        foreach (var (id, renderer) in StairRelays)
            if (IndexOf(chunk, id) is (0 or 1) and var index) WriteRenderer(chunk, renderer, index == 1);
        return true;
    }

    public static bool FixW03_L02Relays(SaveChunk chunk)
    {
        if ((SceneIdentifier)chunk.Id != SceneIdentifier.W03_L02) return false;
        FixW03_L02StoneBridge(chunk);
        FixW03_L02LightBridgePuzzle(chunk);
        return true;
    }

    public static void FixW03_L02StoneBridge(SaveChunk chunk)
    {
        SwitchOff(chunk, StoneRenderers);
        foreach (var (id, first, second) in StoneRelays)
        {
            // A missing relay yields null, which fails this pattern too, so neither renderer is
            // touched. Otherwise exactly one is shown: relay 1455 at index 1 shows 4381 and hides
            // 4382.
            if (IndexOf(chunk, id) is not ((0 or 1) and var index)) continue;
            WriteRenderer(chunk, first, index == 1);
            WriteRenderer(chunk, second, index == 0);
        }
    }

    public static void FixW03_L02LightBridgePuzzle(SaveChunk chunk)
    {
        // Must run before the loop, because this group contains all the renderers that the relays
        // switch on.
        SwitchOff(chunk, LightRenderers);
        foreach (var (id, first, second) in LightRelays)
            if (IndexOf(chunk, id) is (0 or 1) and var index) WriteRenderer(chunk, index == 0 ? first : second, state: true);
    }

    /// <summary>Stores whether a renderer is visible, even if the save contained no data for it.</summary>
    public static void WriteRenderer(SaveChunk chunk, short id, bool state)
    {
        // A failed write is logged and swallowed, so the remaining renderers are still processed.
        try
        {
            using var writer = new SingleWriteMemoryStreamWriter(chunk, id, forceLimit: true);
            Log.DebugNoContext("Writing renderer with ID {0} with state {1}", id, state);
            writer.Write(state);
        }
        catch (Exception)
        {
            Log.WarningNoContext("Failed to find Renderer with ID: {0}", id);
        }
    }

    private static void SwitchOff(SaveChunk chunk, short[] renderers)
    {
        foreach (var renderer in renderers) WriteRenderer(chunk, renderer, state: false);
    }

    private static int? IndexOf(SaveChunk chunk, short relay) => SaveBlocks.GetReader(chunk, relay)?.ReadByte();
}
