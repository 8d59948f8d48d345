namespace Engine;

/// <summary>Why a pressed control wasn't bound.</summary>
public enum BindingRejection
{
    None = 0,
    AlreadyOnAction = 1,
    AlreadyInSet = 2,
}
