using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Shows black bars above and below the image during cutscenes. The first and third child objects are the bars, the second one is the
/// visible area between them.
/// </summary>
public sealed class BlackBars : ErrorLessStateBehaviour
{
    private readonly SafeAction<float> coverChanged = new();
    private readonly LayoutElement?[] bars = new LayoutElement?[2];
    private LayoutElement? visible;
    private float cover;
    private float lastTarget = -1f;

    /// <summary>Raised when the bars start to appear (1) or to disappear (0).</summary>
    public event Action<float> CoverChanged
    {
        add => coverChanged.Subscribe(value);
        remove => coverChanged.Unsubscribe(value);
    }

    /// <summary>Fraction of the screen's height that both bars cover together.</summary>
    public float Cover => cover;

    /// <summary>The latest target: 1 for shown, 0 for hidden.</summary>
    public float LastTarget => lastTarget;

    public void SetCover(float cover, float targetT)
    {
        visible?.FlexibleHeight = 1f - cover;
        foreach (var bar in bars) bar?.FlexibleHeight = cover / bars.Length;

        this.cover = cover;
        var target = MathF.Ceiling(targetT);
        if (target == lastTarget) return;
        lastTarget = target;
        coverChanged.Invoke(target);
    }

    protected override void OnCreated()
    {
        (bars[0], visible, bars[1]) = (LayoutOf(0), LayoutOf(1), LayoutOf(2));
        SaveManager.OnPreLoad += Hide;
    }

    /// <summary>Releases this component's identifier, because the black bars of the next HUD use the same one.</summary>
    protected override void OnDestroyed()
    {
        SaveManager.OnPreLoad -= Hide;
        IdentifiableManager.Remove(this);
    }

    // Ends the cutscene that was playing before the player returned to a checkpoint.
    private void Hide() => SetCover(0f, 0f);

    public override void GetState(IWriter writer)
    {
        writer.Write(cover == 0f);
        if (cover != 0f) writer.Write(cover);
    }

    public override void SetState(IReader reader)
    {
        var saved = reader.ReadBoolean() ? 0f : reader.ReadSingle();
        SetCover(saved, saved);
    }

    private LayoutElement? LayoutOf(int child) => child < Transform.ChildCount ? Transform.GetChild(child).Get<LayoutElement>() : null;
}
