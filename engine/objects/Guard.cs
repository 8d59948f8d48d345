using System;

namespace Engine;

/// <summary>Runs code of the game and logs any exception with the component, so that other code continues to run.</summary>
internal static class Guard
{
    public static void Call(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error);
        }
    }

    public static void Call(Component component, Action<Component> callback)
    {
        try
        {
            callback(component);
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, component);
        }
    }
}
