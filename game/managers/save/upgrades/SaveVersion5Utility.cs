/// <summary>Corrects an error of save version 5, in which the acid in one level could fall at the wrong time.</summary>
public static class SaveVersion5Utility
{
    private const short AcidRelay = 1690;

    public static bool FixFallingAcidState(SaveChunk chunk)
    {
        if ((SceneIdentifier)chunk.Id != SceneIdentifier.W02_L06) return false;
        if (SaveBlocks.GetReader(chunk, AcidRelay) is not { } reader) return true;
        reader.ReadByte();
        var transmit = reader.ReadBoolean();
        SaveBlocks.Write(chunk, AcidRelay, writer =>
        {
            writer.Write((byte)0);
            writer.Write(transmit);
        });
        return true;
    }
}
