namespace QuenbyCore.Utility;

/// <summary>What was asked of an event while it was being raised.</summary>
public enum SafeActionQueueType
{
    Subscribe = 0,
    Unsubscribe = 1,
    Invoke = 2,
}
