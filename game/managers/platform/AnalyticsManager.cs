using System;

/// <summary>Takes reports about how the game is played. Nothing leaves this machine.</summary>
public static class AnalyticsManager
{
    /// <summary>Without any pairs, the moment describes itself.</summary>
    public static void SendEvent(Analytic kind, params ReadOnlySpan<(string key, object value)> info)
    {
    }

    public static void OnVariableChanged(Variable variable, byte value)
    {
    }
}
