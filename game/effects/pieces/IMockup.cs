/// <summary>An object of the first levels that others can switch on and off without knowing its type.</summary>
public interface IMockup
{
    void Activate();
    void Deactivate();
}
