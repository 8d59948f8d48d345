/// <summary>How a receiver combines what its senders say.</summary>
public enum Logic
{
    OR = 0,
    AND = 1,
    NOR = 2,
    NAND = 3,
    XOR = 4,
}
