namespace Engine;

/// <summary>A key, alone or together with a second one that is held.</summary>
public sealed record KeyBinding(Key Key, Key Held = Key.None) : InputBinding
{
    public override BindingSourceType SourceType => BindingSourceType.Key;
    public override string Name => Held == Key.None ? Key.ToString() : $"{Held} {Key}";
}
