namespace Engine;

/// <summary>Why a control that the player pressed was not bound.</summary>
public enum BindingRejection
{
    None = 0,
    AlreadyOnAction = 1,
    AlreadyInSet = 2,
}
