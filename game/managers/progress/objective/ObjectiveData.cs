using System;
using QuenbyCore.State;

/// <summary>How an objective is shown.</summary>
[Serializable]
public partial struct ObjectiveData(float duration, ObjectiveData.InputType playerAction, bool overrideDuration)
{
    /// <summary>Whether the duration replaces the usual one.</summary>
    public bool overrideDuration = overrideDuration;

    /// <summary>In seconds.</summary>
    public float duration = duration;

    /// <summary>What the player has to do for it: its button stands beside the text.</summary>
    public InputType playerAction = playerAction;

    public readonly Engine.InputAction? PlayerAction => playerAction switch
    {
        InputType.Dodge => InputManager.GameAction.Dodge,
        InputType.Attack => InputManager.GameAction.Attack,
        InputType.Interact => InputManager.GameAction.Use,
        InputType.Inventory => InputManager.GameAction.OpenInventory,
        InputType.Pause => InputManager.GameAction.Pause,
        InputType.Move => InputManager.GameAction.Up,
        _ => null,
    };

    public readonly void GetState(IWriter writer)
    {
        writer.Write(duration);
        writer.Write((int)playerAction);
        writer.Write(overrideDuration);
    }

    public void SetState(IReader reader)
    {
        duration = reader.ReadSingle();
        playerAction = (InputType)reader.ReadInt32();
        overrideDuration = reader.ReadBoolean();
    }
}
