using System;

public sealed partial class DeveloperCheats
{
    /// <summary>Something that lies in the bag and, when it is used, changes the game.</summary>
    public readonly record struct CheatInfo(string name, int ID, Action method)
    {
        public override string ToString() => name;
    }
}
