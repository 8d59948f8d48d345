/*
 * Reads one key from the shared keyboard state, provided that the optional second key is held.
 */
namespace Engine;

/// <summary>A binding to a key, optionally with a second key that must be held.</summary>
public sealed record KeyBinding(Key Key, Key Held = Key.None) : InputBinding
{
    public override BindingSourceType SourceType => BindingSourceType.Key;
    public override string Name => Held == Key.None ? Key.ToString() : $"{Held} {Key}";

    internal override void Read(ref ActionReading reading)
    {
        if (Held == Key.None || Keyboard.IsHeld(Held)) reading.Add(Keyboard.Keys, (int)Key, SourceType);
    }

    /// <summary>
    /// Taking LeftShift from a binding to Shift leaves RightShift, while taking Shift from a
    /// binding to LeftShift leaves nothing. Bindings with different held keys don't affect each
    /// other.
    /// </summary>
    internal override InputBinding? Without(InputBinding taken) =>
        taken is not KeyBinding key || Held != key.Held ? this
        : Key == key.Key || Keyboard.EitherSide(Key) == key.Key ? null
        : Key == Keyboard.EitherSide(key.Key) ? this with { Key = Keyboard.OtherSide(key.Key) }
        : this;
}
