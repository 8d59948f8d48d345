/*
 * Builds the object tree of the news screen in code and hands its parts to the launcher's
 * components. The constructor creates the root with LauncherView and LandingUI, and then one
 * method for each region adds its objects and stores them in the fields of those two. Regions
 * share the board as their parent and are placed by fixed distances from its top edge, so a change
 * to the height of the news row also moves the games below it. Add returns the finished, inactive
 * root.
 */
using Engine;

namespace Vimbrel.Content.Menu;

using Quenby.Launcher;
using static MenuParts;
using static NewsCards;
using static PaperPicture;

/// <summary>
/// The notice board with the maker's news, shown between the splash screen and the main menu if there is news. It contains a ticket that
/// starts the game, a row of news cards, and the maker's other games.
/// </summary>
public sealed class NewsBoard
{
    /// <summary>
    /// Games is both the number of game cards and the number of columns, so the games form a single
    /// row.
    /// </summary>
    private const int Cards = 8, Games = 3;
    /// <summary>
    /// CurtainWidth is a fraction of the screen's width, while the other two are lengths in layout
    /// units. With 0.055 taken on each side, the board keeps the middle 89 percent.
    /// </summary>
    private const float FrameWidth = 44f, Edge = 84f, CurtainWidth = 0.055f;

    private readonly RectTransform board;
    private readonly LauncherView view;
    private readonly LandingUI landing;

    /// <summary>
    /// The view and the landing component must exist before the methods below run, because these
    /// store what they create in them. The curtains are added to the same parent after the board,
    /// so that they lie over its edges. The root is deactivated last, when everything is connected.
    /// </summary>
    private NewsBoard()
    {
        var screen = (RectTransform)new SceneObject("News board", typeof(RectTransform)).Transform;
        Screen = screen.Object;
        Screen.Add<Canvas>().Order = CanvasOrder.LoadScreen;
        Screen.Add<LauncherController>();
        view = Screen.Add<LauncherView>();
        landing = Screen.Add<LandingUI>();

        // The board is hidden by fading and never deactivated, because the content of inactive objects wouldn't load.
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
        view._videoViewer = NewsFilm.Add(all);
        view._firstSelection = news.Object;
        Screen.SetActive(false);
    }

    /// <summary>The board's root object. It is inactive until the game has the address of a content server.</summary>
    public SceneObject Screen { get; }

    /// <summary>
    /// Callers get only the root object, since the components in the tree hold the references they
    /// need.
    /// </summary>
    public static SceneObject Add() => new NewsBoard().Screen;

    /// <summary>Adds the game's image in a wooden frame, lit by a lamp.</summary>
    private void Hang()
    {
        var cloth = Area(board, "Cloth");
        cloth.Fill(FrameWidth * 0.5f);
        cloth.Picture(null).Color = Color.Lerp(Wood, Ink, 0.35f);
        cloth.Object.Add<Mask>();
        // The image, the light and the particles are children of the masked cloth, so they are cut
        // off at its edge. The frame and the logo belong to the board and are not.
        landing._background = Photo(Area(cloth, "Background"));
        Area(cloth, "Light").Picture(null).Sprite = NewsPictures.Get("Light");
        AddAir(Area(cloth, "Air"));
        var frame = Area(board, "Frame").Picture(null);
        (frame.Sprite, frame.Kind) = (NewsPictures.Get("Frame"), ImageKind.Sliced);
        landing._logo = Photo(Area(board, "Logo place").At(0f, 1f, 500f, 150f, new Vector2(Edge, -62f)), AspectMode.FitInParent);
    }

    /// <summary>
    /// Adds floating particles with images from the server. They are placed far above the splash screen, so that the splash screen's camera
    /// doesn't show them.
    /// </summary>
    private void AddAir(RectTransform place)
    {
        const float height = 10f, width = 18f;
        // BoardAir connects the camera and the picture through one texture when it is created, so
        // both fields must be set before its OnCreated runs.
        var air = place.Object.Add<BoardAir>();
        air.picture = place.Object.Add<RawImage>();
        (air.picture.TakesPointer, air.picture.Material) = (false, new Material("Interface/Premultiplied"));
        air.eye = new SceneObject("Eye").Add<Camera>();
        air.eye.Transform.SetParent(Screen.Transform, keepWorldPlacement: false);
        air.eye.Transform.Position = new Vector3(0f, 1000f, 0f);
        air.eye.Orthographic = true;
        // The orthographic size is half of the visible height. The texture of 960 by 540 makes a
        // view 10 units high about 17.8 units wide, which the emitter's width of 18 just covers.
        air.eye.OrthographicSize = height / 2f;
        // A transparent background leaves only the particles in the texture, so the image behind
        // them stays visible.
        air.eye.ClearColor = Color.Clear;

        var snippets = new SceneObject("Snippets").Add<ParticleSystem>();
        snippets.Transform.SetParent(air.eye.Transform, keepWorldPlacement: false);
        // The view ends 5 units above the camera. The emitter's centre is at 5.5, so particles
        // start outside the picture and drift into it.
        snippets.Transform.LocalPosition = new Vector3(0f, height / 2f + 0.5f, 5f);
        // This turns the emitter's forward axis downwards. Its depth of 0.5 thus becomes its
        // vertical size, and particles start between 5.25 and 5.75.
        snippets.Transform.Rotation = Quaternion.Euler(90f, 0f, 0f);
        snippets.Shape = ParticleShape.Box(new Vector3(width, 1f, 0.5f));
        snippets.EmissionRate = 2.2f;
        // At 2.2 particles per second, a life of 16 seconds keeps about 35 of them in the air. At
        // their start speeds they travel between 8 and 14.4 units in that time.
        snippets.StartLifetime = 16f;
        (snippets.StartSpeed, snippets.StartSize) = (new ParticleNumber(0.5f, 0.9f), new ParticleNumber(0.25f, 0.45f));
        (snippets.StartRotation, snippets.AngularVelocity) = (new ParticleNumber(0f, 360f), new ParticleNumber(-40f, 40f));
        snippets.Renderer.SharedMaterial = new Material("Level/Particle");
        landing._particles = air.eye.Object.Add<ParticlesController>();
        landing._particles._particleSystems.Add(snippets);
    }

    private void AddCurtain(RectTransform all, string name, float side)
    {
        var curtain = Area(all, name);
        // Each half of the curtain overlaps the edge of the frame, and is wider on a wider screen.
        var (left, right) = side == 0f ? (0f, CurtainWidth) : (1f - CurtainWidth, 1f);
        // The 14 extra units go towards the middle of the screen: side 0 moves the right edge by
        // 14, and side 1 moves the left edge by -14.
        curtain.SetAnchors(new Vector2(left, 0f), new Vector2(right, 1f), new Vector2(side * -14f, 0f), new Vector2((1f - side) * 14f, 0f));
        var cloth = curtain.Picture(null);
        (cloth.Sprite, cloth.Color) = (NewsPictures.Get("Curtain"), Palette.Dusk.Cloth);
        landing._sides.Add(cloth);
    }

    private void AddStart()
    {
        var ticket = Area(board, "Start").At(1f, 1f, 400f, 116f, new Vector2(-Edge, -78f));
        var ring = Area(ticket, "Highlight");
        ring.Fill(-12f);
        ring.Picture("Menu/TrackFilled");
        var mark = ring.FadeIn(0.08f);
        ticket.Enters(row: 0, mark);

        // The ticket lifts a little off the board while it is selected.
        var lifted = Area(ticket, "Lifted");
        // This empty area only marks where the card goes. The card moves and the ticket stays, so
        // the highlight ring, a child of the ticket, doesn't move along.
        lifted.AnchoredPosition = new Vector2(-4f, 8f);
        var card = Area(ticket, "Card");
        var lift = card.Object.Add<RectTransformPositionInterpolatee>();
        lift.targetTransform = lifted;
        // The highlight's interpolator also drives the lift, so the ring and the movement run
        // together.
        mark.interpolateeBehaviours.Add(lift);
        card.Picture("Menu/ButtonSelected", takesPointer: true);
        Area(card, "Pin").At(0.5f, 1f, 46f, 46f, new Vector2(0f, 20f)).Picture(null).Sprite = NewsPictures.Get("Pin");
        var sign = Area(card, "Sign").At(0f, 0.5f, 64f, 64f, new Vector2(26f, 0f));
        sign.Object.Add<WayOutSign>();
        card.Object.Add<CardSides>().parts = [sign];
        var words = Area(card, "Words");
        // The margin on the left makes room for the sign, which is 64 wide and starts at 26. The
        // equal margin on the right keeps the text centred on the card.
        words.SetAnchors(Vector2.Zero, Vector2.One, new Vector2(96f, 0f), new Vector2(-96f, 0f));
        landing._startText = words.News(56f, Alignment.Center, TextType.Header);
        landing._startText.Color = Cream;
        landing._startText.Fit([56f, 48f, 40f, 32f]);
        ticket.Object.Add<StartGameItem>();
        ticket.Object.Add<ClickableItem>()._onClick.wired.Add(view, nameof(LauncherView.Exit));
    }

    /// <summary>Adds the row of news and returns its first card.</summary>
    private RectTransform AddNews()
    {
        landing._newsTitle = Title("News title", 214f);
        var row = Area(board, "News");
        // The row is 46 units higher than a card, which equals the 30 and 16 of padding in the
        // layout below.
        row.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(Edge, -(316f + NewsHeight)), new Vector2(-Edge, -270f));
        // The row is transparent but receives pointer input, so that it can also be dragged between its cards.
        row.Picture(null, takesPointer: true).Color = Color.Clear;
        row.Object.Add<Mask>();
        var scroll = row.Object.Add<SnapScrollRect>();
        var content = Area(row, "Cards");
        content.Pivot = new Vector2(0f, 0.5f);
        // This width is only a start, because it leaves out the gaps and the padding. CardRow
        // replaces it with the layout's preferred width, or with the width of the row if that is
        // larger. It reads the row as the direct parent of the cards' area, so nothing may be put
        // between them.
        content.SetAnchors(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, new Vector2(NewsWidth * Cards, 0f));
        (scroll.Content, scroll.Vertical) = (content, false);
        var line = content.Object.Add<HorizontalLayoutGroup>();
        line.Spacing = Gap;
        line.Padding = new Edges(14f, 14f, 30f, 16f);
        line.Stretch = false;
        content.Object.Add<CardRow>().cards = line;
        for (var i = 0; i < Cards; i++) AddNewsCard(content, $"News {i + 1}", NewsPictures.Get(i % 2 == 0 ? "RedPin" : "Pin"));
        view._newsDistributor = content.Object.Add<NewsDistributor>();
        // The name of each direction is also the name of its arrow's object and picture, so the
        // pictures must be called Left and Right.
        foreach (var (side, step) in ((float, InputNavigation)[])[(0f, InputNavigation.Left), (1f, InputNavigation.Right)])
        {
            var arrow = Area(board, $"{step}").At(side, 1f, 76f, 76f, new Vector2(18f - side * 36f, -(270f + NewsHeight * 0.5f)));
            arrow.Picture(null, takesPointer: true).Sprite = NewsPictures.Get($"{step}");
            arrow.Object.Add<SideButton>()._navigation = step;
        }

        // The cards must be the first children added to this area, or the initial selection would
        // be something else.
        return (RectTransform)content.GetChild(0);
    }

    private void AddGames()
    {
        // The news row ends at 316 + NewsHeight. The title starts 6 units above that and is 62
        // high, so it ends 20 units above the games, which begin at top + 74.
        var top = 318f + NewsHeight;
        landing._gamesTitle = Title("Games title", top - 8f);
        var place = Area(board, "Games");
        place.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(Edge, -(top + 74f + GameHeight)), new Vector2(-Edge, -(top + 74f)));
        // The width has room for one gap more than the two that lie between three cards.
        var grid = Area(place, "Grid").At(0f, 1f, (GameWidth + Gap) * Games, GameHeight);
        var cells = grid.Object.Add<GridLayoutGroup>();
        cells.CellSize = new Vector2(GameWidth, GameHeight);
        cells.Spacing = new Vector2(Gap, Gap);
        cells.Columns = Games;
        for (var i = 0; i < Games; i++) AddGameCard(grid, $"Game {i + 1}", NewsPictures.Get("Pin"));
        // The maker's name is on the same line as the title, so that the text below can use the whole width.
        var maker = Area(place, "Maker").At(1f, 1f, 188f, 100f, new Vector2(0f, 92f));
        var name = Photo(maker, AspectMode.FitInParent);
        name.Color = Color.White;
        name.Object.Add<RemoteImage>()._key = "maker";

        var box = Area(place, "About the game").At(0f, 1f, 400f, GameHeight);
        var info = box.Object.Add<InfoBox>();
        info._companyLogo = maker;
        info._leftOffset = 0f;
        info._rightOffset = 0f;
        var sheet = box.Object.Add<PaperUnderWords>();
        sheet.paper = Area(box, "Paper").Picture("Menu/Sheet");
        var header = Area(box, "Header");
        // The header takes the strip from 6 to 54 units below the top, and the body begins at 54,
        // so the two texts don't overlap.
        header.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(24f, -54f), new Vector2(-24f, -6f));
        info._headerText = sheet.words = header.News(36f, Alignment.Left, TextType.Header);
        info._headerText.Fit([36f, 32f]);
        var body = Area(box, "Body");
        body.SetAnchors(Vector2.Zero, Vector2.One, new Vector2(24f, 6f), new Vector2(-24f, -54f));
        info._bodyText = body.News(30f, Alignment.TopLeft);
        info._bodyText.Wrapping = true;

        var games = grid.Object.Add<GameDistributor>();
        (games._gridLayoutGroup, games._infoBox) = (cells, info);
        view._gameDistributor = games;
    }

    private TextElement Title(string name, float below)
    {
        // The 14 added to Edge is the padding of the news row, so the titles line up with the
        // first news card at 98.
        var area = Area(board, name).At(0f, 1f, 200f, 62f, new Vector2(Edge + 14f, -below));
        var sheet = area.Object.Add<PaperUnderWords>();
        (sheet.paper, sheet.margin) = (Area(area, "Paper").Picture("Menu/Sheet"), 44f);
        return sheet.words = Area(area, "Words").News(38f, Alignment.Center, TextType.Header);
    }

    private static void AddSounds(RectTransform screen)
    {
        var manager = new SceneObject("Sounds").Add<AudioManager>();
        manager.Transform.SetParent(screen, keepWorldPlacement: false);
        (manager._sfx, manager._music) = (Source("Noises"), Source("Music"));
        var fade = manager._music.Object.Add<AudioSourceVolumeInterpolatee>();
        fade._audioSource = manager._music;
        (manager._musicInterpolatee, manager._musicInterpolator) = (fade, fade.Drive(0.6f, fade));
        // News and games share their clips: one set for highlighting and another for selecting.
        manager._assets =
        [
            Takes(AudioManager.SoundType.ExitLauncher, Sounds.MenuChoose), Takes(AudioManager.SoundType.NewsHighlight, Sounds.MenuMove),
            Takes(AudioManager.SoundType.NewsSelect, Sounds.MenuOpen), Takes(AudioManager.SoundType.GameHighlight, Sounds.MenuMove),
            Takes(AudioManager.SoundType.GameSelect, Sounds.MenuOpen),
        ];

        AudioSource Source(string name)
        {
            // Both sources are children of the manager, which must therefore be created before
            // this function is called.
            var source = new SceneObject(name).Add<AudioSource>();
            source.Transform.SetParent(manager.Transform, keepWorldPlacement: false);
            source.Object.Add<IgnoreListenerPause>();
            return source;
        }

        static AudioManager.AudioAsset Takes(AudioManager.SoundType type, AudioClip[] clips) => new() { _type = type, _clips = clips };
    }
}
