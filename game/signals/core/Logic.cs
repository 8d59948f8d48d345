/// <summary>Determines how a receiver combines the signals of its senders.</summary>
public enum Logic
{
    OR = 0,
    AND = 1,
    NOR = 2,
    NAND = 3,
    XOR = 4,
}
