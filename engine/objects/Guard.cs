using System;

namespace Engine;

/// <summary>Runs a callback so that its error is logged with the component and the others still run.</summary>
internal static class Guard
{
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
