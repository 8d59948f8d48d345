using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

internal static class MusicBars
{
    /// <summary>
    /// Adds the value that moves faces and treetops to the music. It rises to 1 and falls back to 0 in each bar. A room needs exactly one.
    /// </summary>
    public static void Add()
    {
        var bars = new SceneObject("Bars of the music").Add<DialogueEventShaderCurve>();
        bars.setGlobalVector = true;
        bars.shaderProperty = "_MUSICBAR";
        bars.triggerEvents = [DialogueEvent.Filament];
        bars.curves = [new ExtendedCurve(new Curve(new CurveKey(0f, 0f), new CurveKey(0.5f, 1f), new CurveKey(1f, 0f)),
            ExtendedCurve.AnimationCurveSettings.StretchTime)];
    }
}
