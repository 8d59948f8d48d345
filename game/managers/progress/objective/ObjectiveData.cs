using System;
using QuenbyCore.State;

/// <summary>Determines how an objective is shown.</summary>
[Serializable]
public partial struct ObjectiveData(float duration, ObjectiveData.InputType playerAction, bool overrideDuration)
{
    /// <summary>Whether the duration replaces the default one.</summary>
    public bool overrideDuration = overrideDuration;

    /// <summary>Seconds for which the objective is shown.</summary>
    public float duration = duration;

    /// <summary>The required action, whose button is shown next to the text.</summary>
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
