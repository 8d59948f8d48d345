/// <summary>A thing of the first levels that others switch without knowing what it is.</summary>
public interface IMockup
{
    void Activate();
    void Deactivate();
}
