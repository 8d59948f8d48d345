using Engine;

namespace Vimbrel.Content;

/// <summary>Changes the time of day in a room: the tints of light and sky fade from one palette to another.</summary>
public static class Hours
{
    public static Order[] Hour(this Scenery scenery, string name, Palette from, Palette to, float seconds = 3f) =>
    [
        Wash(name, "_WASHLIGHT", from.LightWash, to.LightWash, seconds), Wash(name, "_WASHMIDDLE", from.MiddleWash, to.MiddleWash, seconds),
        Wash(name, "_WASHSHADE", from.ShadeWash, to.ShadeWash, seconds), Wash(name, "_SKYWASH", from.SkyWash, to.SkyWash, seconds),
    ];

    private static Order Wash(string name, string variable, Color from, Color to, float seconds)
    {
        var wash = Machine.Part<GlobalShaderVariablePingable>(null, $"{name} {variable}");
        (wash.variableName, wash.variableType) = (variable, GlobalShaderVariablePingable.ShaderVariableType.Color);
        wash.originColor = from;
        wash.destinationColor = to;
        wash.curve.duration = seconds;
        return Order.To(wash);
    }
}
