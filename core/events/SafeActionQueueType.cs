namespace QuenbyCore.Utility;

/// <summary>Operations that are queued while an event is being raised.</summary>
public enum SafeActionQueueType
{
    Subscribe = 0,
    Unsubscribe = 1,
    Invoke = 2,
}
