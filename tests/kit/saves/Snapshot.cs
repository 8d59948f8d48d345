using System.Collections.Generic;
using System.IO;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using Xunit;

namespace Vimbrel.Tests.Kit;

/// <summary>The saved state of a level, written and loaded in the same order as by the save manager.</summary>
public sealed class Snapshot
{
    private readonly Dictionary<short, byte[]> blocks = [];
    private readonly byte[] waitingSignals;
    private readonly SavedState storyNumbers;

    private Snapshot()
    {
        foreach (var part in Parts()) blocks[part.Identifier] = Write(part);
        waitingSignals = Write(TriggerManager.Instance);
        storyNumbers = SavedState.Write(VariableManager.GetState);
    }

    public static Snapshot Take() => new();

    /// <summary>Loads the state into the current scene, which may be the original or a new one.</summary>
    public void Load()
    {
        VariableManager.SetState(new MemoryStreamStateReader(storyNumbers.Bytes));
        if (CombatManager.HasInstance) CombatManager.Instance!.ResetCombatants();
        foreach (var part in Parts()) Read(part, blocks[part.Identifier]);
        Read(TriggerManager.Instance, waitingSignals);
        SaveManager.Instance.Load(preload: false);
    }

    public static byte[] Write(IState part)
    {
        var writer = new MemoryStreamStateWriter();
        part.GetState(writer);
        return writer.ToArray();
    }

    /// <summary>Loads the state of a component. Fails if the component doesn't read exactly the bytes that it wrote.</summary>
    public static void Read(IState part, byte[] block)
    {
        var stream = new MemoryStream(block);
        part.SetState(new BinaryStateReader(stream));
        Assert.Equal(block.Length, stream.Position);
    }

    private static List<StateBehaviour> Parts() =>
        IdentifiableManager.StateBehaviours.FindAll(static part => part.Exists() && part.StateBehaviourType == IIdentifiableStateType.Normal
            && !part.IgnoreIdentifier());
}
