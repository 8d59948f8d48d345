namespace Engine;

/// <summary>A key, alone or together with a second one that is held.</summary>
public sealed record KeyBinding(Key Key, Key Held = Key.None) : InputBinding
{
    public override BindingSourceType SourceType => BindingSourceType.Key;
    public override string Name => Held == Key.None ? Key.ToString() : $"{Held} {Key}";

    internal override void Read(ref ActionReading reading)
    {
        if (Held == Key.None || Keyboard.IsHeld(Held)) reading.Add(Keyboard.Keys, (int)Key, SourceType);
    }

    internal override bool Overlaps(InputBinding other) =>
        other is KeyBinding key && Held == key.Held
            && (Key == key.Key || Key == Keyboard.EitherSide(key.Key) || Keyboard.EitherSide(Key) == key.Key);
}
