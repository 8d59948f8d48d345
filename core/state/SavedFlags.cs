namespace QuenbyCore.State;

/// <summary>
/// Up to eight booleans saved in one byte, the first one in the lowest bit. Deconstructed in the order in which they were written: <c>var
/// (isOpen, wasHeard) = reader.ReadFlags();</c>
/// </summary>
public readonly struct SavedFlags(byte bits)
{
    public bool this[int index] => (bits & (1 << index)) != 0;

    public void Deconstruct(out bool a, out bool b) => (a, b) = (this[0], this[1]);
    public void Deconstruct(out bool a, out bool b, out bool c) => (a, b, c) = (this[0], this[1], this[2]);
    public void Deconstruct(out bool a, out bool b, out bool c, out bool d) => (a, b, c, d) = (this[0], this[1], this[2], this[3]);

    public void Deconstruct(out bool a, out bool b, out bool c, out bool d, out bool e) =>
        (a, b, c, d, e) = (this[0], this[1], this[2], this[3], this[4]);

    public void Deconstruct(out bool a, out bool b, out bool c, out bool d, out bool e, out bool f) =>
        (a, b, c, d, e, f) = (this[0], this[1], this[2], this[3], this[4], this[5]);

    public void Deconstruct(out bool a, out bool b, out bool c, out bool d, out bool e, out bool f, out bool g) =>
        (a, b, c, d, e, f, g) = (this[0], this[1], this[2], this[3], this[4], this[5], this[6]);

    public void Deconstruct(out bool a, out bool b, out bool c, out bool d, out bool e, out bool f, out bool g, out bool h) =>
        (a, b, c, d, e, f, g, h) = (this[0], this[1], this[2], this[3], this[4], this[5], this[6], this[7]);
}
