using Engine;

/// <summary>Somebody who takes part in a fight.</summary>
public interface ICombatant
{
    CombatantType CombatantType { get; }
    Transform Transform { get; }
}
