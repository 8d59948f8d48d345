/// <summary>Packs Booleans into a byte, using the core's class of the same name.</summary>
public static class BooleanPacker
{
    public const int BITS_IN_BYTE = QuenbyCore.State.BooleanPacker.BITS_IN_BYTE;

    public static byte Set(byte pack, int position, bool value) => QuenbyCore.State.BooleanPacker.Set(pack, position, value);
    public static bool Get(byte pack, int position) => QuenbyCore.State.BooleanPacker.Get(pack, position);
    public static byte Set(byte pack, int position, int count, byte value) =>
        QuenbyCore.State.BooleanPacker.Set(pack, position, count, value);
    public static byte Get(byte pack, int position, int count) => QuenbyCore.State.BooleanPacker.Get(pack, position, count);
}
