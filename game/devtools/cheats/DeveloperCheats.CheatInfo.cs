using System;

public sealed partial class DeveloperCheats
{
    /// <summary>A cheat that is activated by using an item in the inventory.</summary>
    public readonly record struct CheatInfo(string name, int ID, Action method)
    {
        public override string ToString() => name;
    }
}
