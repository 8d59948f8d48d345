using System;

namespace Engine;

/// <summary>Calls the handlers of an event individually. An exception in one of them is logged, and the others are still called.</summary>
public static class Listeners
{
    public static void CallEach(this Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, listener.Target);
            }
        }
    }

    public static void CallEach<T>(this Action<T>? listeners, T value)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(value);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, listener.Target);
            }
        }
    }
}
