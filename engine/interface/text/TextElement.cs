using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Displays a text in any of the game's languages. The text is given in reading order; joined letters and right-to-left writing are handled
/// here. <c>&lt;sprite=name&gt;</c> inserts a sprite. The material can add an outline and a shadow with "_OutlineWidth", "_OutlineColor",
/// "_ShadowOffset", "_ShadowColor" and "_ShadowSoftness". All lengths are fractions of the font size.
/// </summary>
public sealed class TextElement : Graphic, ILayoutElement
{
    /// <summary>
    /// Height in pixels at which the letters on a world canvas are rendered. Large enough to be sharp from nearby, because the distance to
    /// the camera varies.
    /// </summary>
    private const float NearPixels = 64f;

    private static readonly List<TextElement> Changed = [];

    /// <summary>Shared buffer for measuring the width of a text without line breaks.</summary>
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

    /// <summary>The font. Without a font, the text isn't drawn.</summary>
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

    /// <summary>The font size, in units of the canvas.</summary>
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

    /// <summary>Whether lines wider than the rectangle are wrapped.</summary>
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

    /// <summary>
    /// Whether all paragraphs run from right to left. Otherwise, the first letter of each paragraph determines its direction.
    /// </summary>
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

    /// <summary>The width of the text if it is only broken at line feeds.</summary>
    public float PreferredWidth
    {
        get
        {
            if (naturalWidth < 0f) Measure();
            return naturalWidth;
        }
    }

    /// <summary>The height of the text at its current width.</summary>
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

    /// <summary>The number of characters. Each sprite counts as one.</summary>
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

    /// <summary>Updates the text immediately, instead of at the end of the frame.</summary>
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
        // With a different width, the lines break at other points, so the height can change.
        if (wrapping && shapedWidth != Area.Rect.width) Layout.MarkHeight(Transform);
        base.OnSizeChanged();
    }

    internal override void Draw(CanvasPainter painter)
    {
        if (Font is null || text.Length == 0) return;
        EnsureShaped();
        var scale = painter.PixelScale > 0f ? painter.PixelScale : NearPixels / MathF.Max(fontSize, 0.001f);
        var isAtRest = mesh.Update(shaped, Frame, Material, scale, painter.CanvasScale);
        // Letters are aligned to whole pixels only while the text is at rest, because a moving text would jump.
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

    /// <summary>Updates the line breaks of all changed texts, after the layout has set their widths.</summary>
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
        // The outline and the width are compared with those of the last layout here, because inactive texts aren't notified of changes.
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
        // A text with a single line already has its natural width. Only a text with several lines must be shaped again, without line
        // breaks.
        if (!wrapping || shaped.LineWidths.Count <= 1 || Font is not { } asset) return;
        TextShaper.Shape(Unbroken, text, asset, fontSize, null, rightToLeft, shapedOutline);
        naturalWidth = Unbroken.Width;
    }
}
