/// <summary>How a receiver combines its senders' signals.</summary>
public enum Logic
{
    OR = 0,
    AND = 1,
    NOR = 2,
    NAND = 3,
    XOR = 4,
}
