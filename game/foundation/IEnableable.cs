/// <summary>Object that the level can switch on and off.</summary>
public interface IEnableable
{
    bool IsActive { get; set; }
}
