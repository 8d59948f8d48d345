using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Base class of elements that a canvas displays, such as images and texts. A graphic fills its rectangle.</summary>
public abstract class Graphic : Component
{
    private static readonly List<Graphic> Fading = [];

    [Serialized] private Color color = Color.White;
    [Serialized] private Material? material;
    [Serialized] private bool takesPointer = true;
    private readonly Action noteMoved;
    private Color tint = Color.White;
    private Color fadeFrom;
    private Color fadeTo;
    private float fadeSeconds;
    private float fadePassed;

    static Graphic() => CleanStart.Register(Fading.Clear);

    private protected Graphic() => noteMoved = () => Canvases.MarkChanged(Transform);

    public RectTransform Area => (RectTransform)Transform;

    public Color Color
    {
        get => color;
        set
        {
            if (color.Equals(value)) return;
            color = value;
            Canvases.MarkChanged(Transform);
        }
    }

    /// <summary>The factor for this graphic's colour while its control is highlighted, pressed or disabled.</summary>
    public Color Tint
    {
        get => tint;
        set
        {
            fadeSeconds = 0f;
            SetTint(value);
        }
    }

    /// <summary>The visible colour: own colour × tint × opacity of all parent groups.</summary>
    public Color ShownColor
    {
        get
        {
            var shown = color * tint;
            return shown.WithAlpha(shown.a * CanvasGroup.AlphaOf(Transform));
        }
    }

    /// <summary>The assigned material, which may be shared. To change the material for this graphic only, assign a copy.</summary>
    public virtual Material? Material
    {
        get => material.OrNull();
        set
        {
            if (ReferenceEquals(material, value)) return;
            material = value;
            Canvases.MarkChanged(Transform);
        }
    }

    /// <summary>Whether the graphic receives mouse and touch input. If not, the graphics behind it do.</summary>
    public bool TakesPointer
    {
        get => takesPointer;
        set => takesPointer = value;
    }

    /// <summary>Fades to another tint over some unscaled seconds.</summary>
    public void FadeTint(Color target, float seconds)
    {
        if (seconds <= 0f || !IsActiveAndEnabled)
        {
            Tint = target;
            return;
        }

        fadeFrom = tint;
        fadeTo = target;
        fadeSeconds = seconds;
        fadePassed = 0f;
        if (!Fading.Contains(this)) Fading.Add(this);
    }

    protected internal override void OnEnabled()
    {
        if (Transform is not RectTransform area)
        {
            EngineLog.Error("The graphic is invisible, because its object has no RectTransform.", this);
            return;
        }

        area.Graphic = this;
        Transform.DrawnMoved += noteMoved;
        Canvases.MarkChanged(Transform);
    }

    protected internal override void OnDisabled()
    {
        if (Transform is RectTransform area && ReferenceEquals(area.Graphic, this)) area.Graphic = null;
        Transform.DrawnMoved -= noteMoved;
        Canvases.MarkChanged(Transform);
    }

    protected internal override void OnSizeChanged() => Canvases.MarkChanged(Transform);

    /// <summary>Passes the graphic's quads to the painter, from back to front.</summary>
    internal abstract void Draw(CanvasPainter painter);

    /// <summary>Advances all tint fades by the frame's unscaled time.</summary>
    internal static void StepFades()
    {
        for (var i = Fading.Count - 1; i >= 0; i--)
        {
            var graphic = Fading[i];
            var done = graphic.fadeSeconds <= 0f || graphic.IsDestroyed;
            if (!done)
            {
                graphic.fadePassed += Time.UnscaledDelta;
                done = graphic.fadePassed >= graphic.fadeSeconds || !graphic.IsActiveAndEnabled;
                graphic.SetTint(done ? graphic.fadeTo
                    : Color.Lerp(graphic.fadeFrom, graphic.fadeTo, graphic.fadePassed / graphic.fadeSeconds));
            }

            if (done) Fading.RemoveAt(i);
        }
    }

    private void SetTint(Color value)
    {
        if (tint.Equals(value)) return;
        tint = value;
        Canvases.MarkChanged(Transform);
    }
}
