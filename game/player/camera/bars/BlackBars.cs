using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Bars above and below the picture, for scenes that one watches. They are the first and the third child; the
/// second is what stays visible.</summary>
public sealed class BlackBars : ErrorLessStateBehaviour
{
    private readonly SafeAction<float> coverChanged = new();
    private readonly LayoutElement?[] bars = new LayoutElement?[2];
    private LayoutElement? visible;
    private float cover;
    private float lastTarget = -1f;

    /// <summary>Raised when the bars are to come or go, with 1 or 0.</summary>
    public event Action<float> CoverChanged
    {
        add => coverChanged.Subscribe(value);
        remove => coverChanged.Unsubscribe(value);
    }

    /// <summary>The share of the screen's height that both bars cover together.</summary>
    public float Cover => cover;

    /// <summary>Where the bars were last on their way to: 1 in, 0 out.</summary>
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
    }

    /// <summary>The next HUD takes over the identifier.</summary>
    protected override void OnDestroyed() => IdentifiableManager.Remove(this);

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
