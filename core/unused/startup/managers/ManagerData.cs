/*
 * Defines a data asset whose concrete subclasses must supply their own initialization.
 */
using Engine;

namespace QuenbyCore.Managers;

public abstract class ManagerData : DataAsset
{
    public abstract void Initialize();
}
