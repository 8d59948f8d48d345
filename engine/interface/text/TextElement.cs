using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Shows a text in any of the game's languages. The text stands in reading order; this element alone joins letters and
/// orders what runs from right to left. <c>&lt;sprite=name&gt;</c> puts a picture between the words. The material may give the
/// letters an outline and a shadow by "_OutlineWidth", "_OutlineColor", "_ShadowOffset", "_ShadowColor" and "_ShadowSoftness",
/// all lengths in shares of the font size.
/// </summary>
public sealed class TextElement : Graphic, ILayoutElement
{
    /// <summary>A world canvas is seen from anywhere: its letters are drawn so high, large enough for a near look.</summary>
    private const float NearPixels = 64f;

    private static readonly List<TextElement> Changed = [];

    /// <summary>Only its width is asked for.</summary>
    private static readonly ShapedText Unbroken = new();

    [Serialized] private string text = "";
    [Serialized] private FontAsset? font;
    [Serialized] private float fontSize = 36f;
    [Serialized] private Alignment alignment = Alignment.Center;
    [Serialized] private bool wrapping = true;
    [Serialized] private bool rightToLeft;

    private readonly ShapedText shaped = new();
    private readonly TextMesh mesh = new();
    private bool isShaped;
    private bool isQueued;
    private float shapedWidth;
    private float shapedOutline;
    private Vector3? lastPlace;
    private float naturalWidth = -1f;

    static TextElement() => CleanStart.Register(Changed.Clear);

    public string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (text == value) return;
            text = value;
            MarkText();
        }
    }

    /// <summary>Without a font nothing is drawn.</summary>
    public FontAsset? Font
    {
        get => font.OrNull();
        set
        {
            if (ReferenceEquals(font, value)) return;
            font = value;
            MarkText();
        }
    }

    /// <summary>The height of the letters' square, in units of the canvas.</summary>
    public float FontSize
    {
        get => fontSize;
        set
        {
            if (fontSize == value) return;
            fontSize = value;
            MarkText();
        }
    }

    public Alignment Alignment
    {
        get => alignment;
        set
        {
            if (alignment == value) return;
            alignment = value;
            Canvases.MarkChanged(Transform);
        }
    }

    /// <summary>Breaks lines that are longer than the rectangle is wide.</summary>
    public bool Wrapping
    {
        get => wrapping;
        set
        {
            if (wrapping == value) return;
            wrapping = value;
            MarkText();
        }
    }

    /// <summary>Makes paragraphs run from the right whatever they begin with. Otherwise their first letter decides.</summary>
    public bool RightToLeft
    {
        get => rightToLeft;
        set
        {
            if (rightToLeft == value) return;
            rightToLeft = value;
            MarkText();
        }
    }

    /// <summary>How wide the text is when it breaks only at line feeds.</summary>
    public float PreferredWidth
    {
        get
        {
            if (naturalWidth < 0f) Measure();
            return naturalWidth;
        }
    }

    /// <summary>How high the text is in its present width.</summary>
    public float PreferredHeight
    {
        get
        {
            EnsureShaped();
            return shaped.Height;
        }
    }

    public int LineCount
    {
        get
        {
            EnsureShaped();
            return shaped.LineWidths.Count;
        }
    }

    /// <summary>The characters in reading order, a picture counting as one.</summary>
    public int CharacterCount
    {
        get
        {
            EnsureShaped();
            return shaped.Characters.Count;
        }
    }

    float ILayoutElement.MinWidth => 0f;
    float ILayoutElement.PreferredWidth => PreferredWidth;
    float ILayoutElement.FlexibleWidth => -1f;
    float ILayoutElement.MinHeight => 0f;
    float ILayoutElement.PreferredHeight => PreferredHeight;
    float ILayoutElement.FlexibleHeight => -1f;
    int ILayoutElement.LayoutPriority => 0;

    public TextCharacter GetCharacter(int index)
    {
        EnsureShaped();
        var character = shaped.Characters[index];
        var box = Frame.BoxOf(shaped, character);
        return new TextCharacter(character.IsSprite ? TextCharacterKind.Sprite : TextCharacterKind.Character, 1f, box.Position,
            box.Position + box.Size, character.Line);
    }

    /// <summary>Builds the text now instead of at the frame's end.</summary>
    public void RebuildNow()
    {
        isShaped = false;
        naturalWidth = -1f;
        EnsureShaped();
        Canvases.MarkChanged(Transform);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Layout.Mark(Transform);
        Queue();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Layout.Mark(Transform);
    }

    protected internal override void OnSizeChanged()
    {
        // Another width breaks the lines elsewhere, which may make the text higher.
        if (wrapping && shapedWidth != Area.Rect.width) Layout.MarkHeight(Transform);
        base.OnSizeChanged();
    }

    internal override void Draw(CanvasPainter painter)
    {
        if (Font is null || text.Length == 0) return;
        EnsureShaped();
        var scale = painter.PixelScale > 0f ? painter.PixelScale : NearPixels / MathF.Max(fontSize, 0.001f);
        var isAtRest = mesh.Update(shaped, Frame, Material, scale, painter.CanvasScale);
        // At rest the letters stand on whole pixels; a moving text would jerk from one to the next.
        var place = painter.Origin;
        if (lastPlace is not { } last || place.Equals(last)) painter.Snap(new Vector2(Area.Rect.x, Area.Rect.YMax));
        else isAtRest = false;
        lastPlace = place;
        if (!isAtRest) Canvases.MarkChanged(Transform);
        foreach (ref readonly var piece in mesh.Pieces)
        {
            if (piece.IsOwnColor) painter.Add(piece.Texture, piece.Quad, piece.Color);
            else painter.Add(piece.Texture, piece.Quad);
        }
    }

    /// <summary>Lays out all texts that have changed, after the layout has given them their widths.</summary>
    internal static void BuildChanged()
    {
        for (var i = 0; i < Changed.Count; i++)
        {
            var element = Changed[i];
            element.isQueued = false;
            if (element.IsActiveAndEnabled) element.EnsureShaped();
        }

        Changed.Clear();
    }

    private TextFrame Frame => new(Area.Rect, alignment, fontSize, Font?.Bold == true);

    private void MarkText()
    {
        isShaped = false;
        naturalWidth = -1f;
        Layout.Mark(Transform);
        Canvases.MarkChanged(Transform);
        Queue();
    }

    private void Queue()
    {
        if (isQueued || !IsActiveAndEnabled || Transform is not RectTransform) return;
        isQueued = true;
        Changed.Add(this);
    }

    private void EnsureShaped()
    {
        // Nobody tells a hidden text that its width has changed.
        var outline = Material is { } look ? new TextLook(look, fontSize).OutlineWidth : 0f;
        if (isShaped && outline == shapedOutline && (!wrapping || shapedWidth == Area.Rect.width)) return;
        if (outline != shapedOutline) naturalWidth = -1f;
        isShaped = true;
        shapedOutline = outline;
        mesh.MarkStale();
        shapedWidth = Area.Rect.width;
        if (Font is { } asset) TextShaper.Shape(shaped, text, asset, fontSize, wrapping ? shapedWidth : null, rightToLeft, outline);
        else shaped.Clear();
    }

    private void Measure()
    {
        EnsureShaped();
        naturalWidth = shaped.Width;
        // With one line at most none was broken.
        if (!wrapping || shaped.LineWidths.Count <= 1 || Font is not { } asset) return;
        TextShaper.Shape(Unbroken, text, asset, fontSize, null, rightToLeft, shapedOutline);
        naturalWidth = Unbroken.Width;
    }
}
