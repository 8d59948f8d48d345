/*
 * Lets calling code switch an object on or off without knowing its type.
 */
namespace QuenbyCore;

public interface IEnableable
{
    bool Enabled { get; set; }
}
