using Engine;

public interface ICombatant
{
    CombatantType CombatantType { get; }
    Transform Transform { get; }
}
