using System.Collections;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;

/// <summary>Visual signals of a tile: a sequence of colours, and waves that run through the floor.</summary>
public sealed partial class PatternStepTile
{
    private readonly Queue<Color> colorQueue = new();
    private PropertyBlock? propBlock;
    private ShaderProperty? glowProperty;
    private Color shownColor;
    private Color? nextColor;
    private float colorT;
    private bool tileVisualizing;

    private Color DefaultColor => isHighlighted ? colorDown : Color.Clear;

    /// <summary>
    /// Adds a colour to the queue of colours that the tile shows one after another. Null stands for the tile's own colour.
    /// </summary>
    /// <param name="forceNow">Whether to discard the colours in the queue.</param>
    public void SetGlow(Color? color, bool forceNow)
    {
        if (forceNow) colorQueue.Clear();
        colorQueue.Enqueue(color ?? DefaultColor);
    }

    /// <summary>Shows a colour after a delay in seconds and for a limited time.</summary>
    /// <param name="holdTime">Seconds for which the colour is shown. If negative, the colour stays.</param>
    public void SetGlow(Color? color, float initialWait, float holdTime)
    {
        if (Object.ActiveInHierarchy) StartRoutine(Glow(color, initialWait, holdTime));
    }

    /// <summary>Lowers the tile and raises it again, as part of a wave.</summary>
    public void SetWave(float initialWait, float holdTime, Color? color = null)
    {
        if (Object.ActiveInHierarchy) StartRoutine(Wave(initialWait, holdTime, color));
    }

    public void StopAllGlow()
    {
        StopAllRoutines();
        SetGlow(null, forceNow: true);
    }

    protected override void OnFrame()
    {
        if (nextColor is null)
        {
            if (!colorQueue.TryDequeue(out var color)) return;
            nextColor = color;
            tileVisualizing = !IsSame(color, Color.Clear);
            onTileVisualize.Invoke(controller, tileVisualizing, 0f);
            onTileVisualizeEnd.Invoke(controller, !tileVisualizing, 0f);
        }

        colorT += Time.Delta * colorChangeSpeed;
        var wanted = nextColor.Value;
        var shown = colorInterpolation.Get(shownColor, wanted, colorT);
        if (!IsSame(shown, wanted))
        {
            Show(shown);
            return;
        }

        Show(wanted);
        nextColor = null;
        colorT = 0f;
    }

    private static bool IsSame(Color a, Color b) => ((Vector4)(a - b)).SqrLength < 1e-10f;

    private void Show(Color color)
    {
        shownColor = color;
        if (!renderer.Exists()) return;
        if (propBlock is null) renderer.GetPropertyBlock(propBlock = new PropertyBlock());
        propBlock.SetColor(glowProperty ??= colorGlowProperty, color);
        renderer.SetPropertyBlock(propBlock);
    }

    private IEnumerator Glow(Color? color, float initialWait, float holdTime)
    {
        yield return Wait.Seconds(initialWait);
        // A tile on which the hero has already stepped correctly keeps its colour. If it lit up as part of the path again, the player would
        // step on it a second time, which counts as a mistake.
        if (holdTime < 0f && isHighlighted) yield break;
        SetGlow(color, forceNow: false);
        if (holdTime < 0f) yield break;
        yield return Wait.Seconds(holdTime);
        SetGlow(null, forceNow: false);
    }

    private IEnumerator Wave(float initialWait, float holdTime, Color? color)
    {
        yield return Wait.Seconds(initialWait);
        moveInterpolator.SetTarget(1f);
        if (color is not null) SetGlow(color, forceNow: false);
        yield return Wait.Seconds(holdTime);
        moveInterpolator.SetTarget(isHighlighted ? 1f : 0f);
        if (color is not null) SetGlow(null, forceNow: false);
    }

    public override void SetState(IReader reader)
    {
        StopAllRoutines();
        colorQueue.Clear();
        state = (TileState)reader.ReadInt32();
        (isHighlighted, var hasNextState, var hasNextColor, var isAwake, tileVisualizing) = reader.ReadFlags();
        Show(reader.ReadColorHDR());
        nextState = hasNextState ? (TileState)reader.ReadInt32() : null;
        nextColor = hasNextColor ? reader.ReadColorHDR() : null;
        colorT = 0f;
        for (var left = reader.ReadInt32(); left > 0 && reader.HasMore(); left--) colorQueue.Enqueue(reader.ReadColorHDR());
        // Older saves don't contain the negative components of colours, without which the tile would be much too bright.
        if (isHighlighted && nextColor is null && colorQueue.Count == 0) Show(colorDown);
        moveInterpolator.SetState(reader);
        // Checks the visibility here, because a tile that is already visible after a save has been loaded raises no event.
        SetAwake(isAwake || renderer is { IsDestroyed: false, IsVisible: true });
        // Makes the tile rise again if the hero no longer stands on it after the save has been loaded.
        lastHit = nextState == TileState.Down;
    }

    public override void GetState(IWriter writer)
    {
        writer.Write((int)state);
        writer.WriteFlags(isHighlighted, nextState is not null, nextColor is not null, Enabled, tileVisualizing);
        writer.WriteColorHDR(shownColor);
        if (nextState is { } next) writer.Write((int)next);
        if (nextColor is { } color) writer.WriteColorHDR(color);
        writer.Write(colorQueue.Count);
        foreach (var waiting in colorQueue) writer.WriteColorHDR(waiting);
        moveInterpolator.GetState(writer);
    }
}
