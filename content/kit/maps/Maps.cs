using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Assets;

namespace Vimbrel.Content;

/// <summary>
/// Builds the maps of the load screen. Locations are arranged like their rooms, and a thread of red wool marks the path between them.
/// </summary>
public static class Maps
{
    private static readonly Vector2 Sheet = new(1920f, 1080f);

    /// <summary>Distance in pixels between the middle of a curved path and the straight line between its ends.</summary>
    private const float Bend = 70f;

    private const float PlaceSize = 170f, KnightSize = 96f, MouseSize = 64f, FaintPlace = 0.34f;

    /// <summary>
    /// Measurements of the railway in pixels. The bend is negative, because the rails curve in the opposite direction to the paths.
    /// </summary>
    private const float RailBend = -46f, TieSize = 24f, TrainManSize = 80f;

    private static readonly Vector2 MillAxle = new(0f, 17f);

    /// <summary>Position of the paper mouse, which sits in the prompter's box in front of the theatre.</summary>
    private static readonly Vector2 MouseSeat = new(0f, -112f);

    private static readonly Page[] Pages =
    [
        new(World.Thehub, [
            new(SceneIdentifier.W00_L01, 960f, 850f), new(SceneIdentifier.W00_L00, 960f, 540f),
            new(World.ZevezozIziva, 1500f, 560f), new(World.ClockworkTown, 420f, 560f), new(World.TheHollow, 960f, 220f),
        ], [(0, 1), (1, 2), (1, 3), (1, 4)]),
        new(World.ZevezozIziva, [
            new(SceneIdentifier.W01_L01, 320f, 350f), new(SceneIdentifier.W01_L02, 640f, 460f), new(SceneIdentifier.W01_L05, 1000f, 420f),
            new(SceneIdentifier.W01_L04, 800f, 780f), new(SceneIdentifier.W01_L03, 1260f, 790f), new(SceneIdentifier.W01_L06, 1580f, 400f),
        ], [(0, 1), (1, 2), (2, 4), (2, 3), (2, 5)]),
        new(World.ClockworkTown, [
            new(SceneIdentifier.W02_L01, 420f, 420f), new(SceneIdentifier.W02_L02, 560f, 770f), new(SceneIdentifier.W02_L03, 1040f, 790f),
            new(SceneIdentifier.W02_L04, 860f, 320f), new(SceneIdentifier.W02_L05, 1270f, 330f), new(SceneIdentifier.W02_L06, 1540f, 680f),
        ], [(0, 1), (1, 2), (0, 3), (3, 4), (4, 5)]),
        new(World.TheHollow, [
            new(SceneIdentifier.W03_L01, 960f, 820f), new(SceneIdentifier.W03_L02, 620f, 520f), new(SceneIdentifier.W03_L03, 1100f, 260f),
        ], [(0, 1), (1, 2)]),
    ];

    private static List<LoadScreen.WorldMap> added = [];

    static Maps() => CleanStart.Register(static () => added = []);

    /// <summary>The maps of all worlds, from which the load screen selects one.</summary>
    public static List<LoadScreen.WorldMap> All => added;

    public static void Add(Workshop workshop)
    {
        var bundle = workshop.Bundle(nameof(SceneIdentifier.LoadScreen));
        foreach (var page in Pages)
            added.Add(new LoadScreen.WorldMap
            {
                world = page.World, reference = workshop.Later(bundle, $"Maps/{page.World}", () => Make(page).Object)
            });
    }

    public static LoadScreenMap Make(World world) => Make(Array.Find(Pages, page => page.World == world)!);

    private static LoadScreenMap Make(Page page)
    {
        var root = (RectTransform)new SceneObject($"{page.World}", typeof(RectTransform)).Transform;
        Size(root, Vector2.Zero, Sheet);
        LoadScreenMap map = page.World == World.ClockworkTown
            ? root.Object.Add<LoadScreenMapClockworkTown>() : root.Object.Add<LoadScreenMap>();
        map.map = root.Object.Add<CanvasGroup>();
        Picture(root, "Page", MapPictures.Get($"Page/{page.World}"), Vector2.Zero, Sheet);

        var stitch = Picture(root, "Stitch", MapPictures.Get("Stitch"), Vector2.Zero, new Vector2(24f, 24f));
        stitch.Transform.Rotation = Quaternion.Euler(0f, 0f, 90f);
        stitch.Object.SetActive(false);
        var lines = page.Ways.Select(way => MakeWay(root, page.Places[way.From], page.Places[way.To], Bend, stitch.Object)).ToArray();
        if (map is LoadScreenMapClockworkTown town) LayRails(town, root, page.Places);
        foreach (var place in page.Places)
        {
            var isOnDark = page.World == World.TheHollow || place.World == World.TheHollow;
            Picture(root, "Outline", MapPictures.Get(place.Name), place.OnPage, new Vector2(PlaceSize, PlaceSize)).Color =
                (isOnDark ? PaperPicture.Tin : PaperPicture.Ink).WithAlpha(FaintPlace);
        }

        var shown = page.Places.Select(place => Show(root, place)).ToArray();
        for (var i = 0; i < lines.Length; i++)
        {
            var (from, to) = page.Ways[i];
            map.mapTransitions.Add(new LoadScreenMap.Transition
            {
                pointA = Point(page, from, to), pointB = Point(page, to, from), path = lines[i], pointAImage = shown[from],
                pointBImage = shown[to],
            });
        }

        if (page.World == World.Thehub)
            Picture(root, "Mouse", MapPictures.Get("Mouse"), MouseSeat, new Vector2(MouseSize, MouseSize)).Object.Add<MouseOnMap>().places =
                [.. shown.Select(static place => place.Transform)];
        map.playerIndicator = MakeWalker(root, "Knight", KnightSize);
        var needle = map.Object.Add<Needle>();
        needle.click = MenuSounds.Source(map, "Click", Sounds.Of("NeedleClick"));
        if (page.World == World.ZevezozIziva) needle.sails = [.. MillSails(root, page, shown)];
        map.Object.Add<OpeningPage>().places = [.. shown];
        return map;
    }

    /// <summary>Adds the rails on which the wind-up man travels. His path isn't marked with wool.</summary>
    private static void LayRails(LoadScreenMapClockworkTown town, RectTransform root, Place[] places)
    {
        foreach (var (from, to) in new[] { (0, 1), (1, 2), (0, 3), (3, 4) })
        {
            var way = MakeWay(root, places[from], places[to], RailBend, stitch: null);
            town.trainManMapTransitions.Add(new LoadScreenMap.Transition
            {
                pointA = new SceneInformation(places[from].Scene), pointB = new SceneInformation(places[to].Scene), path = way,
            });
            var line = way.bezierLine!;
            var ties = (int)(line.BakedDistance / TieSize);
            for (var i = 0; i <= ties; i++)
            {
                var along = line.GetDistanceNormalizedDirection(Math.Clamp((float)i / ties, 0.01f, 0.99f));
                var tie = Picture(root, "Tie", MapPictures.Get("Tie"), line.GetDistanceNormalizedPosition((float)i / ties),
                    new Vector2(TieSize, TieSize));
                tie.Transform.LocalRotation = Quaternion.Euler(0f, 0f, Angles.ToDegrees(MathF.Atan2(along.y, along.x)));
            }
        }

        town.trainManIndicator = MakeWalker(root, "Wind-up man", TrainManSize);
    }

    /// <summary>Returns the two images of the mill's sails: a faint one for the mill's outline, and a coloured one for its icon.</summary>
    private static IEnumerable<Transform> MillSails(RectTransform root, Page page, CanvasGroup[] shown)
    {
        var mill = Array.FindIndex(page.Places, static place => place.Scene == SceneIdentifier.W01_L03);
        var size = new Vector2(PlaceSize, PlaceSize);
        var faint = Picture(root, "Faint sails", MapPictures.Get("Sails"), page.Places[mill].OnPage + MillAxle, size);
        faint.Color = PaperPicture.Ink.WithAlpha(FaintPlace);
        faint.Transform.SiblingIndex = shown[0].Transform.SiblingIndex;
        yield return faint.Transform;
        yield return Picture((RectTransform)shown[mill].Transform, "Sails", MapPictures.Get("Sails"), MillAxle, size).Transform;
    }

    /// <summary>
    /// Returns the information by which the load screen finds a location on the map. A room is identified by its scene; the two ends of a
    /// path between the hub and another world are identified by their worlds.
    /// </summary>
    private static SceneInformation Point(Page page, int at, int other)
    {
        var (place, neighbour) = (page.Places[at], page.Places[other]);
        return place.World != World.None ? new SceneInformation(default, default, place.World)
            : neighbour.World != World.None ? new SceneInformation(default, default, page.World)
            : new SceneInformation(default, place.Scene, default);
    }

    private static UIBezierTrailRenderer MakeWay(RectTransform root, Place from, Place to, float bend, SceneObject? stitch)
    {
        var way = ((RectTransform)new SceneObject("Way", typeof(RectTransform)).Transform).Object.Add<UIBezierTrailRenderer>();
        way.Transform.SetParent(root, keepWorldPlacement: false);
        Size((RectTransform)way.Transform, Vector2.Zero, Sheet);
        (way.pointTemplate, way.rotate) = (stitch, true);

        var line = new SceneObject("Line").Add<BezierLine>();
        line.Transform.SetParent(way.Transform, keepWorldPlacement: false);
        Vector3 a = from.OnPage, b = to.OnPage;
        var along = b - a;
        var side = new Vector3(-along.y, along.x, 0f).Normalized * bend;
        var handle = along / 3f;
        AddPoint(line, "0", a, -(handle + side));
        AddPoint(line, "1", b, -(handle - side));
        line.Initialize();
        line.Bake();
        way.bezierLine = line;
        return way;
    }

    /// <param name="behind">The incoming control point of the curve. The outgoing control point is its mirror image.</param>
    private static void AddPoint(BezierLine line, string name, Vector3 at, Vector3 behind)
    {
        var point = new SceneObject(name).Add<BezierPoint>();
        point.Transform.SetParent(line.Transform, keepWorldPlacement: false);
        point.Transform.LocalPosition = at;
        point.LocalControlPoint1 = behind;
    }

    private static CanvasGroup Show(RectTransform root, Place place)
    {
        var group = Picture(root, place.Name, MapPictures.Get(place.Name), place.OnPage,
            new Vector2(PlaceSize, PlaceSize)).Object.Add<CanvasGroup>();
        group.Alpha = 0f;
        return group;
    }

    private static LoadScreenPlayerIndicator MakeWalker(RectTransform root, string name, float size)
    {
        // The origin is at the figure's feet, so that the figure stands on the path.
        var stand = (RectTransform)new SceneObject(name, typeof(RectTransform)).Transform;
        stand.SetParent(root, keepWorldPlacement: false);
        Size(stand, Vector2.Zero, Vector2.One);
        var picture = Picture(stand, "Picture", MapPictures.Get(name), new Vector2(0f, size * 0.45f),
            new Vector2(size, size));
        var walker = stand.Object.Add<LoadScreenPlayerIndicator>();
        walker.canvasGroup = stand.Object.Add<CanvasGroup>();
        walker.moveInterpolation = new ExtendedCurve(QuenbyCore.Utility.Interpolation.SineEaseInOut);
        picture.Object.Add<HoppingPicture>().walker = walker;
        return walker;
    }

    private static Image Picture(RectTransform parent, string name, Sprite sprite, Vector2 at, Vector2 size)
    {
        var image = new SceneObject(name, typeof(RectTransform)).Add<Image>();
        image.Transform.SetParent(parent, keepWorldPlacement: false);
        Size((RectTransform)image.Transform, at, size);
        (image.Sprite, image.TakesPointer) = (sprite, false);
        return image;
    }

    private static void Size(RectTransform area, Vector2 at, Vector2 size)
    {
        var middle = new Vector2(0.5f, 0.5f);
        area.Pivot = middle;
        area.SetAnchors(middle, middle);
        (area.SizeDelta, area.AnchoredPosition) = (size, at);
    }

    private sealed record Page(World World, Place[] Places, (int From, int To)[] Ways);

    /// <summary>A room or another world on a map, with its position on the page in pixels.</summary>
    private sealed record Place(SceneIdentifier Scene, World World, float X, float Y)
    {
        public Place(SceneIdentifier scene, float x, float y) : this(scene, World.None, x, y)
        {
        }

        public Place(World world, float x, float y) : this(default, world, x, y)
        {
        }

        public string Name => World == World.None ? $"{Scene}" : $"{World}";
        public Vector2 OnPage => new(X - Sheet.x / 2f, Y - Sheet.y / 2f);
    }
}
