/// <summary>Which of two buttons confirms: that depends on what a player grew up with.</summary>
public enum BindingStyle
{
    Occidental = 0,
    Oriental = 1,
}
