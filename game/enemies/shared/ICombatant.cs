using Engine;

/// <summary>A character who takes part in combat.</summary>
public interface ICombatant
{
    CombatantType CombatantType { get; }
    Transform Transform { get; }
}
