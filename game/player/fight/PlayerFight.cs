using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>The hero's blows and dodges.</summary>
public sealed class PlayerFight : Component
{
    /// <summary>Whether foes may attack him.</summary>
    public bool attackable = true;

    public bool attackEnabled = true;
    public bool dodgeEnabled = true;

    private readonly SafeAction onBeginAttack = new();
    private readonly SafeAction onEndAttack = new();

    public event Action OnBeginAttack
    {
        add => onBeginAttack.Subscribe(value);
        remove => onBeginAttack.Unsubscribe(value);
    }

    public event Action OnEndAttack
    {
        add => onEndAttack.Subscribe(value);
        remove => onEndAttack.Unsubscribe(value);
    }

    public void GetState(IWriter writer) => writer.Write((byte)0);

    public void SetState(IReader reader) => reader.ReadByte();
}
