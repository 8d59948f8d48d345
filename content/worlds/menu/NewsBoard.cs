using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Vimbrel.Content;

using Quenby.Launcher;
using static MenuParts;
using static NewsCards;
using static PaperPicture;

/// <summary>
/// The theatre's notice board, which hangs between the splash and the main menu when there is news: a ticket that leads into
/// the game, a row of news, and below it the maker's games.
/// </summary>
internal sealed class NewsBoard
{
    private const int Cards = 8, Games = 3;
    private const float FrameWidth = 44f, Edge = 84f, CurtainWidth = 0.055f;

    private readonly Dictionary<string, Sprite> pictures = NewsPictures.Draw();
    private readonly RectTransform board;
    private readonly LauncherView view;
    private readonly LandingUI landing;

    private NewsBoard()
    {
        var screen = (RectTransform)new SceneObject("News board", typeof(RectTransform)).Transform;
        Screen = screen.Object;
        Screen.Add<Canvas>().Order = CanvasOrder.LoadScreen;
        Screen.Add<LauncherController>();
        view = Screen.Add<LauncherView>();
        landing = Screen.Add<LandingUI>();

        // Faded and never switched off: what is asleep would never arrive.
        var all = Area(screen, "All");
        landing._canvasGroup = all.FadeIn(0.3f, controlsInteraction: true);
        all.Picture(null, takesPointer: true).Color = Color.Lerp(Ink, Color.Black, 0.45f);
        board = Area(all, "Board");
        board.SetAnchors(new Vector2(CurtainWidth, 0f), new Vector2(1f - CurtainWidth, 1f), new Vector2(0f, 18f), new Vector2(0f, -18f));
        Hang();
        foreach (var (name, side) in ((string, float)[])[("Left curtain", 0f), ("Right curtain", 1f)]) AddCurtain(all, name, side);
        AddStart();
        var news = AddNews();
        AddGames();
        AddSounds(screen);
        view._videoViewer = new NewsFilm(pictures).Add(all);
        view._firstSelection = news.Object;
        Screen.SetActive(false);
    }

    /// <summary>It sleeps until the game knows a server.</summary>
    public SceneObject Screen { get; }

    public static SceneObject Add() => new NewsBoard().Screen;

    /// <summary>The game's picture in a wooden frame, and light on it.</summary>
    private void Hang()
    {
        var cloth = Area(board, "Cloth");
        cloth.Fill(FrameWidth * 0.5f);
        cloth.Picture(null).Color = Color.Lerp(Wood, Ink, 0.35f);
        cloth.Object.Add<Mask>();
        landing._background = Photo(Area(cloth, "Background"));
        var light = Area(cloth, "Light");
        light.Picture(null).Sprite = pictures["Light"];
        var frame = Area(board, "Frame").Picture(null);
        (frame.Sprite, frame.Kind) = (pictures["Frame"], ImageKind.Sliced);
        landing._logo = Photo(Area(board, "Logo place").At(0f, 1f, 620f, 150f, new Vector2(Edge, -66f)), AspectMode.FitInParent);
    }

    private void AddCurtain(RectTransform all, string name, float side)
    {
        var curtain = Area(all, name);
        // It hangs over the frame's edge, and is wider where the screen is.
        var (left, right) = side == 0f ? (0f, CurtainWidth) : (1f - CurtainWidth, 1f);
        curtain.SetAnchors(new Vector2(left, 0f), new Vector2(right, 1f), new Vector2(side * -14f, 0f), new Vector2((1f - side) * 14f, 0f));
        var cloth = curtain.Picture(null);
        (cloth.Sprite, cloth.Color) = (pictures["Curtain"], Palette.Dusk.Cloth);
        landing._sides.Add(cloth);
    }

    private void AddStart()
    {
        var ticket = Area(board, "Start").At(1f, 1f, 400f, 116f, new Vector2(-Edge, -78f));
        var ring = Area(ticket, "Highlight");
        ring.Fill(-12f);
        ring.Picture("Menu/TrackFilled");
        ticket.Enters(row: 0, ring.FadeIn(0.08f));
        Area(ticket, "Card").Picture("Menu/ButtonSelected", takesPointer: true);
        var words = Area(ticket, "Words");
        words.Fill(24f);
        landing._startText = words.Words(56f, Cream, Alignment.Center, TextType.Header);
        landing._startText.Fit([56f, 48f, 40f, 32f]);
        ticket.Object.Add<StartGameItem>();
        ticket.Object.Add<ClickableItem>()._onClick.wired.Add(view, nameof(LauncherView.Exit));
    }

    /// <summary>Answers the first card.</summary>
    private RectTransform AddNews()
    {
        landing._newsTitle = Title("News title", 232f);
        var row = Area(board, "News");
        row.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(Edge, -(300f + NewsHeight)), new Vector2(-Edge, -270f));
        // What is between the cards can be dragged, too.
        row.Picture(null, takesPointer: true).Color = Color.Clear;
        row.Object.Add<Mask>();
        var scroll = row.Object.Add<SnapScrollRect>();
        var content = Area(row, "Cards");
        content.Pivot = new Vector2(0f, 0.5f);
        content.SetAnchors(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, new Vector2(NewsWidth * Cards, 0f));
        (scroll.Content, scroll.Vertical) = (content, false);
        var line = content.Object.Add<HorizontalLayoutGroup>();
        (line.Spacing, line.Padding, line.Stretch) = (Gap, new Edges(14f, 14f, 30f, 0f), false);
        content.Object.Add<CardRow>().cards = line;
        for (var i = 0; i < Cards; i++) AddNewsCard(content, $"News {i + 1}", pictures[i % 2 == 0 ? "RedPin" : "Pin"]);
        view._newsDistributor = content.Object.Add<NewsDistributor>();
        foreach (var (name, side, step) in ((string, float, InputNavigation)[])[("Earlier", 0f, InputNavigation.Left),
            ("Later", 1f, InputNavigation.Right)])
        {
            var arrow = Area(board, name).At(side, 1f, 76f, 76f, new Vector2((0.5f - side) * 2f * 18f, -(270f + NewsHeight * 0.5f)));
            arrow.Picture(null, takesPointer: true).Sprite = pictures["Arrow"];
            if (side == 0f) arrow.LocalScale = new Vector3(-1f, 1f, 1f);
            arrow.Object.Add<SideButton>()._navigation = step;
        }

        return (RectTransform)content.GetChild(0);
    }

    private void AddGames()
    {
        var top = 318f + NewsHeight;
        landing._gamesTitle = Title("Games title", top);
        var place = Area(board, "Games");
        place.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(Edge, -(top + 74f + GameHeight)), new Vector2(-Edge, -(top + 74f)));
        var grid = Area(place, "Grid").At(0f, 1f, (GameWidth + Gap) * Games, GameHeight);
        var cells = grid.Object.Add<GridLayoutGroup>();
        (cells.CellSize, cells.Spacing, cells.Columns) = (new Vector2(GameWidth, GameHeight), new Vector2(Gap, Gap), Games);
        for (var i = 0; i < Games; i++) AddGameCard(grid, $"Game {i + 1}", pictures["Pin"]);
        var maker = Area(place, "Maker").At(1f, 0.5f, 190f, 190f);
        maker.Picture("Menu/Maker");

        var box = Area(place, "About the game").At(0f, 1f, 400f, GameHeight);
        var info = box.Object.Add<InfoBox>();
        (info._companyLogo, info._leftOffset, info._rightOffset) = (maker, 6f, 210f);
        var header = Area(box, "Header");
        header.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(0f, -56f), Vector2.Zero);
        info._headerText = header.Words(42f, Cream, Alignment.Left, TextType.Header, TextStyle.Shadow);
        info._headerText.Fit([42f, 36f, 30f]);
        var body = Area(box, "Body");
        body.SetAnchors(Vector2.Zero, Vector2.One, Vector2.Zero, new Vector2(0f, -60f));
        info._bodyText = body.Words(30f, Cream, Alignment.TopLeft, TextType.Body, TextStyle.Shadow);
        info._bodyText.Wrapping = true;

        var games = grid.Object.Add<GameDistributor>();
        (games._gridLayoutGroup, games._infoBox) = (cells, info);
        view._gameDistributor = games;
    }

    private TextElement Title(string name, float below)
    {
        var area = Area(board, name).At(0f, 1f, 700f, 56f, new Vector2(Edge + 14f, -below));
        return area.Words(44f, Cream, Alignment.Left, TextType.Header, TextStyle.Shadow);
    }

    private static void AddSounds(RectTransform screen)
    {
        var manager = new SceneObject("Sounds").Add<AudioManager>();
        manager.Transform.SetParent(screen, keepWorldPlacement: false);
        (manager._sfx, manager._music) = (Source("Noises"), Source("Music"));
        var fade = manager._music.Object.Add<AudioSourceVolumeInterpolatee>();
        fade._audioSource = manager._music;
        (manager._musicInterpolatee, manager._musicInterpolator) = (fade, fade.Drive(0.6f, fade));
        manager._assets =
        [
            Takes(AudioManager.SoundType.ExitLauncher, Sounds.MenuChoose), Takes(AudioManager.SoundType.NewsHighlight, Sounds.MenuMove),
            Takes(AudioManager.SoundType.NewsSelect, Sounds.MenuOpen), Takes(AudioManager.SoundType.GameHighlight, Sounds.MenuMove),
            Takes(AudioManager.SoundType.GameSelect, Sounds.MenuOpen),
        ];

        AudioSource Source(string name)
        {
            var source = new SceneObject(name).Add<AudioSource>();
            source.Transform.SetParent(manager.Transform, keepWorldPlacement: false);
            source.Object.Add<IgnoreListenerPause>();
            return source;
        }

        static AudioManager.AudioAsset Takes(AudioManager.SoundType type, AudioClip[] clips) => new() { _type = type, _clips = clips };
    }
}
