namespace Engine;

/// <summary>Combines four actions into a direction with a length of at most 1.</summary>
public sealed class TwoAxisAction(InputAction left, InputAction right, InputAction down, InputAction up)
{
    public InputAction Left => left;
    public InputAction Right => right;
    public InputAction Down => down;
    public InputAction Up => up;

    public Vector2 Value
    {
        get
        {
            var value = new Vector2(right.Value - left.Value, up.Value - down.Value);
            return value.SqrLength > 1f ? value.Normalized : value;
        }
    }
}
