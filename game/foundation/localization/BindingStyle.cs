/// <summary>Regional convention that determines which of two buttons confirms.</summary>
public enum BindingStyle
{
    Occidental = 0,
    Oriental = 1,
}
