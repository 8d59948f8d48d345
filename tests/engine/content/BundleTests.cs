/*
 * Checks the way of content from ContentBuilder through bundle files back to objects, including
 * scenes, resources and damaged files. Most tests add content to the builder, call OpenAll to
 * write and open it, and then compare the loaded objects and the log with what they expect. Pack
 * writes an archive by hand for content that the builder wouldn't produce. Opening needs a frame
 * of the game to finish, which Answer provides.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Text;
using System.Threading.Tasks;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class BundleTests : IDisposable
{
    /// <summary>
    /// Characters with a special meaning in the document format. The test replaces random bytes with these characters, because they cause
    /// more errors than others.
    /// </summary>
    private static readonly byte[] Signs = "0123456789{}[]\",:-tn"u8.ToArray();

    /// <summary>
    /// xUnit creates a new instance of the class for each test, so the game, its log and the
    /// builder aren't shared between tests.
    /// </summary>
    private readonly SteppedGame game = new();
    private readonly ContentBuilder builder = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void References_between_objects_are_restored_from_a_bundle()
    {
        // Stored in another bundle than the template, so the kitchen bundle comes to depend on
        // this one.
        var shared = builder.Bundle("common").Add("Recipes/Soup", new Recipe { portions = 4 });
        // Two objects that refer to each other and weren't added to a bundle. They are stored with the first object that refers to them.
        var first = new Recipe { Name = "First", portions = 1 };
        var second = new Recipe { Name = "Second", next = first };
        // Closes a circle, which a writer that simply follows references would never leave.
        first.next = second;
        builder.Bundle("kitchen").AddTemplate("Rooms/Kitchen", () =>
        {
            var root = new SceneObject("Kitchen") { Tag = "Room", Layer = GameLayers.Surface };
            root.Transform.LocalPosition = new Vector3(1f, 2f, 3f);
            var child = new SceneObject("Pot");
            child.Transform.SetParent(root.Transform, keepWorldPlacement: false);
            child.SetActive(false);
            var pot = child.Add<Pot>();
            pot.Enabled = false;
            pot.title = "Töpfchen \"1\"";
            // JSON has no number for infinity, so this value needs a form of its own in the file.
            pot.heat = float.PositiveInfinity;
            pot.flavour = 1f / 3f;
            pot.day = DayOfWeek.Friday;
            pot.spots = [.. Enumerable.Range(0, 100).Select(i => new Vector3(i, 0.1f * i, -i))];
            pot.days.AddRange(Enumerable.Repeat(DayOfWeek.Friday, 50));
            pot.recipe = shared;
            pot.circle = first;
            pot.stove = root;
            pot.itself = pot;
            // Mixes an object, a gap and a component. The null has to keep its place in the list.
            pot.parts = [root, null, child.Transform];
            pot.inner.numbers = [7];
            return pot;
        });

        OpenAll();
        // The two recipes of the circle are stored in this bundle too, but they have no asset name
        // and can't be requested by one.
        Assert.Equal(["rooms/kitchen.template"], Open("kitchen").AssetNames);
        // The closure begins with the bundle itself, followed by those it refers to.
        Assert.Equal(["kitchen", "common"], builder.Bundle("kitchen").Closure.Select(bundle => bundle.Name));

        var template = Open("kitchen").Get<SceneObject>("kitchen")!;
        Check(template);
        // In a copy, references to the template's own objects must lead to the copy. Check
        // compares them with the root it is given.
        Check(template.Copy());
        Assert.Same(template, Open("kitchen").GetAll<SceneObject>()[0]);
        Assert.Empty(game.Log);

        static void Check(SceneObject root)
        {
            Assert.Equal(("Kitchen", "Room", GameLayers.Surface, new Vector3(1f, 2f, 3f)),
                (root.Name, root.Tag, root.Layer, root.Transform.LocalPosition));
            // The pot's object was stored inactive, so a search without inactive objects would
            // miss it.
            var pot = root.GetInChildren<Pot>(includeInactive: true)!;
            Assert.False(pot.Object.ActiveSelf || pot.Enabled);
            Assert.Equal(("Töpfchen \"1\"", float.PositiveInfinity, 1f / 3f, DayOfWeek.Friday),
                (pot.title, pot.heat, pot.flavour, pot.day));
            Assert.Equal(new Vector3(99f, 0.1f * 99, -99f), pot.spots[99]);
            Assert.Equal((50, DayOfWeek.Friday), (pot.days.Count, pot.days[49]));
            // The flag isn't stored, so true can only come from OnLoaded.
            Assert.Equal(("Soup", 4, true), (pot.recipe!.Name, pot.recipe.portions, pot.recipe.heardThatItIsWhole));
            // First leads to Second and back to the same First, not to another copy of it.
            Assert.Same(pot.circle, pot.circle!.next!.next);
            Assert.Equal(1, pot.circle.portions);
            Assert.Same(root, pot.stove);
            Assert.Same(pot, pot.itself);
            Assert.Equal([root, null, pot.Transform], pot.parts);
            Assert.Equal([7], pot.inner.numbers);
            // The field was null when it was stored. Strings come back as empty text instead.
            Assert.Equal("", pot.forgotten);
        }
    }

    /// <summary>
    /// An asset can be requested by its whole path or by the last part, with or without the
    /// extension. The requested type decides between assets that share a name.
    /// </summary>
    [Fact]
    public void Asset_names_are_not_case_sensitive()
    {
        var manager = builder.Bundle("ui").AddTemplate("UI/InGameUIManager", () => new SceneObject("Manager"));
        builder.Bundle("ui").AddTemplate("UI/InGameUIManager+Mobile", () => new SceneObject("Mobile"));
        builder.Bundle("ui").Add("UI/InGameUIManager", new Recipe());
        OpenAll();

        var bundle = Open("ui");
        // The names are in lower case and get an extension that depends on the kind of content.
        Assert.Equal(["ui/ingameuimanager.template", "ui/ingameuimanager+mobile.template", "ui/ingameuimanager.asset"], bundle.AssetNames);
        foreach (var name in new[] { "ingameuimanager", "INGAMEUIMANAGER.template", "UI/InGameUIManager", "ui/ingameuimanager.template" })
            Assert.Equal("Manager", bundle.Get<SceneObject>(name)!.Name);
        Assert.Equal("Mobile", bundle.Get<SceneObject>("ingameuimanager+mobile")!.Name);
        Assert.NotNull(bundle.Get<Recipe>("ingameuimanager"));
        // The beginning of a name isn't enough, and neither is the name of the object inside the
        // template, as the next line shows.
        Assert.Null(bundle.Get<SceneObject>("ingameui"));
        Assert.Null(bundle.Get<SceneObject>("manager"));
        Assert.Equal(2, bundle.GetAll<SceneObject>().Length);
        // Loading creates a new object and doesn't hand out the one the builder was given.
        Assert.NotSame(manager, bundle.Get<SceneObject>("ingameuimanager"));
    }

    [Fact]
    public void Unloading_a_bundle_destroys_its_templates_but_not_their_copies()
    {
        builder.Bundle("items").AddTemplate("Coin", () => new SceneObject("Coin"));
        builder.Bundle("items").Add("Soup", new Recipe());
        OpenAll();
        var bundle = Open("items");
        var template = bundle.Get<SceneObject>("coin")!;
        var recipe = bundle.Get<Recipe>("soup");
        var copy = template.Copy();

        bundle.Unload(withLoadedObjects: true);
        // Lets a frame pass so that the destruction is complete before it is checked.
        game.StepFrames(1);

        Assert.False(template.Exists() || recipe.Exists() || bundle.Exists());
        Assert.True(copy.Exists() && copy.ActiveInHierarchy);
        var again = Open("items");
        // An unloaded bundle isn't reused: opening the file again makes a new one.
        Assert.NotSame(bundle, again);
        var kept = again.Get<SceneObject>("coin");
        // Without the loaded objects, the bundle alone goes and the template stays usable.
        again.Unload(withLoadedObjects: false);
        game.StepFrames(1);
        Assert.True(kept.Exists());
    }

    [Fact]
    public void Opening_an_invalid_bundle_file_fails_with_an_error_message()
    {
        builder.Bundle("one").Add("Soup", new Recipe());
        OpenAll();
        var folder = PackagedData.Folder;
        var whole = File.ReadAllBytes(Path.Combine(folder, "AssetBundles/one"));
        // The directory of a ZIP file is at its end, so the first half has lost it.
        File.WriteAllBytes(Path.Combine(folder, "cut"), whole[..(whole.Length / 2)]);
        File.WriteAllText(Path.Combine(folder, "text"), "This is no bundle.");
        // The directory at the end of the file states a size of two gigabytes for the only entry.
        var directory = whole.AsSpan().LastIndexOf("PK\x01\x02"u8);
        BitConverter.TryWriteBytes(whole.AsSpan(directory + 24), 2_000_000_000);
        File.WriteAllBytes(Path.Combine(folder, "endless"), whole);

        // Repeated requests for one file share the same task.
        Assert.Same(PackagedData.OpenBundle("AssetBundles/one"), PackagedData.OpenBundle("AssetBundles/one"));
        Assert.Null(Answer(PackagedData.OpenBundle("AssetBundles/one2", 1)));
        Assert.Null(Answer(PackagedData.OpenBundle("cut")));
        Assert.Null(Answer(PackagedData.OpenBundle("text")));
        var memory = GC.GetTotalAllocatedBytes();
        Assert.Null(Answer(PackagedData.OpenBundle("endless")));
        // The counter includes memory that was freed again, so even a short-lived buffer of the
        // stated size would show up. The size in the file must not be used to reserve memory.
        Assert.InRange(GC.GetTotalAllocatedBytes() - memory, 0, 10_000_000);
        // One error for each of the four files that can't be opened; the missing one counts too.
        Assert.Equal(4, game.Log.Count(entry => entry.Level == LogLevel.Error));
        // Asks for the existence of the file, not for valid content.
        Assert.True(PackagedData.FileExists("cut"));
        Assert.False(PackagedData.FileExists("uncut"));
    }

    /// <summary>
    /// Each invalid value is reported and skipped, while its neighbours are still loaded. The field
    /// "stove" refers to component 3, whose type is unknown. That is reported for the component, so
    /// the reference just stays null without a message of its own.
    /// </summary>
    [Fact]
    public void Scene_file_with_errors_is_loaded_except_for_its_invalid_parts()
    {
        Pack("broken", ("Hall.scene", """
            {"objects": [
              {"number": 1, "name": "Door", "layer": 77, "components": [
                {"number": 2, "type": "Engine.Transform, Engine"},
                {"number": 3, "type": "Engine.Tests.Gone, Engine.Tests"},
                {"number": 4, "type": "Engine.Tests.BundleTests+Pot, Engine.Tests", "fields": {
                  "title": 5, "heat": 7, "day": "Friday", "recipe": "recipes/gone.asset", "stove": 3, "itself": 2, "parts": [1, 99, 2],
                  "spots": [{"x": 1, "y": "up"}], "inner": {"numbers": 3}}}]},
              {"number": 5, "name": "Lost", "parent": 50},
              {"number": 6, "name": "Knob", "parent": 1}
            ]}
            """));
        Open("broken", folder: "");

        // The scene is loaded twice, but the log must contain each message once, so the second
        // round mustn't repeat them.
        for (var round = 0; round < 2; round++)
        {
            var load = Scenes.Load("Hall");
            game.StepFrames(3);
            Assert.True(load is { IsDone: true, Failed: false });
            // Lost has an unknown parent and becomes a root instead of being dropped. Knob is
            // missing here because it is a child of Door.
            Assert.Equal(["Door", "Lost"], Scenes.Active.Roots.Select(root => root.Name));
            var pot = SceneObject.FindFirst<Pot>()!;
            // The wrong title leaves the field's initial value, and in the vector x is kept
            // although y is invalid.
            Assert.Equal(("", 7f, 1f), (pot.title, pot.heat, pot.spots[0].x));
            // The unknown number 99 leaves a null, so later entries keep their index.
            Assert.Equal([pot.Object, null, pot.Transform], pot.parts);
            Assert.Null(pot.stove);
            Assert.Equal("Knob", pot.Transform.GetChild(0).Name);
        }

        string[] expected =
        [
            "Hall.scene, object \"Door\", layer: 77 isn't between 0 and 31.",
            "Hall.scene, object \"Door\": unknown component type \"Engine.Tests.Gone, Engine.Tests\".",
            "Hall.scene, object \"Lost\", parent: no object with the number 50 is listed before this one.",
            "Hall.scene, object \"Door\", Pot.title: expected a string, found 5.",
            "Hall.scene, object \"Door\", Pot.day: expected a whole number (DayOfWeek), found the text \"Friday\".",
            "Hall.scene, object \"Door\", Pot.recipe: it refers to recipes/gone.asset, which isn't in a loaded bundle.",
            "Hall.scene, object \"Door\", Pot.itself: it refers to Door (Transform), which isn't a Pot.",
            "Hall.scene, object \"Door\", Pot.parts[1]: it refers to the number 99, which no object or component in this file has.",
            "Hall.scene, object \"Door\", Pot.spots[0].y: expected a number, found the text \"up\".",
            "Hall.scene, object \"Door\", Pot.inner.numbers: expected a list, found 3.",
        ];
        // Sorted on both sides, because the order of the messages doesn't matter.
        Assert.Equal(expected.Order(), game.Log.Select(entry => entry.Message).Order());
    }

    /// <summary>
    /// The cases are a text that breaks off, valid JSON without the list of objects, a text that
    /// isn't JSON, and an empty file.
    /// </summary>
    [Theory]
    [InlineData("{\"objects\": [{\"number\": 1, \"na")]
    [InlineData("{\"object\": []}")]
    [InlineData("nothing like it")]
    [InlineData("")]
    public void Current_scene_is_kept_if_the_file_of_the_new_scene_is_unreadable(string text)
    {
        var before = Scenes.Active;
        Pack("broken", ("Hall.scene", text), ("soup.asset", "{\"type\": \"Nobody, Nowhere\"}"), ("coin.template", text));
        // Assets that can't be read are left out of the list, but the bundle itself still opens.
        Assert.Empty(Open("broken", folder: "").AssetNames);
        var load = Scenes.Load("Hall");
        game.StepFrames(3);
        // A failed load is also done, so code that waits for the end must look at Failed as well.
        Assert.True(load is { IsDone: true, Failed: true });
        Assert.Same(before, Scenes.Active);
        // One error for each of the three files in the archive.
        Assert.Equal(3, game.Log.Count(entry => entry.Level == LogLevel.Error));
    }

    [Fact]
    public void Damaged_scene_file_does_not_crash_the_program()
    {
        builder.Bundle("level").AddScene("Hall", () =>
        {
            var pot = new SceneObject("Door").Add<Pot>();
            pot.itself = pot;
            pot.parts = [pot.Object, null];
            pot.recipe = new Recipe { Name = "Soup", portions = 3 };
            var knob = new SceneObject("Knob");
            knob.Transform.SetParent(pot.Transform);
            knob.Add<Pot>().inner.numbers = [1, 2, 3];
        });
        builder.Write(game.Host.DataFolder);
        byte[] whole;
        // Takes the document out of the archive, because damage to the packed file would be caught
        // by the ZIP format before the scene reader saw it.
        using (var archive = ZipFile.OpenRead(Path.Combine(game.Host.DataFolder, "AssetBundles/level")))
        using (var entry = archive.GetEntry("Hall.scene")!.Open())
        {
            var copy = new MemoryStream();
            entry.CopyTo(copy);
            whole = copy.ToArray();
        }

        // The fixed seed makes a failure repeatable.
        var chance = new Random(5);
        var opened = 0;
        for (var round = 0; round < 1000; round++)
        {
            var damaged = (byte[])whole.Clone();
            // Replaces one to three bytes. The upper limit of Next is exclusive.
            for (var i = chance.Next(1, 4); i > 0; i--) damaged[chance.Next(damaged.Length)] = Signs[chance.Next(Signs.Length)];
            var scene = new StoredScene("Hall.scene", damaged);
            try
            {
                scene.Read();
            }
            catch (FormatException)
            {
                continue;
            }

            Scenes.Build("Hall", () =>
            {
                // Make does its work while it is enumerated, so the empty loop is what creates the
                // objects. Errors at this stage may not throw.
                foreach (var _ in scene.Make())
                {
                }
            });
            game.StepFrames(1);
            opened++;
        }

        // Guards the test itself: if nearly all documents were rejected, or nearly none, one of
        // the two ways would hardly be tested.
        Assert.InRange(opened, 50, 950);
    }

    [Fact]
    public void Content_build_reports_all_errors_instead_of_only_the_first()
    {
        builder.Check = component => component is Pot { title: "" } ? ["the pot has no title"] : [];
        builder.Tags.Add("Room");
        var elsewhere = new SceneObject("Elsewhere");
        // The two names are a well-known pair with the same CRC-32, which makes the trigger hashes
        // collide.
        builder.Resources.Add("Rat", new AnimatorController("Rat").Trigger("plumless").Trigger("buckeroo")).Layer("Body").State("Idle");
        builder.Bundle("level").AddScene("Level", () =>
        {
            var pot = new SceneObject("Pot") { Tag = "Kitchen", Layer = 5 }.Add<Pot>();
            // OnReset runs during Add, when the component already belongs to its object.
            Assert.True(pot.foundItsPlace);
            // This object is neither part of the scene nor in a bundle, so the reference couldn't
            // be restored later.
            pot.stove = elsewhere;
        });
        var error = Assert.Throws<InvalidDataException>(() => builder.Write(game.Host.DataFolder));
        // The errors have to be found before writing begins, so that a failed build leaves no file
        // here.
        Assert.Empty(Directory.GetFiles(game.Host.DataFolder));
        Assert.Contains("Level.scene, object \"Pot\", Pot: the pot has no title", error.Message, StringComparison.Ordinal);
        Assert.Contains("Level.scene, object \"Pot\": unknown tag \"Kitchen\"", error.Message, StringComparison.Ordinal);
        Assert.Contains("Level.scene, object \"Pot\": unknown layer 5", error.Message, StringComparison.Ordinal);
        Assert.Contains("have the same hash", error.Message, StringComparison.Ordinal);
        Assert.Contains("Level.scene, object \"Pot\", Pot, refers to Elsewhere (SceneObject), which is neither", error.Message,
            StringComparison.Ordinal);
    }

    [Fact]
    public void Images_and_sounds_loaded_from_a_bundle_match_the_originals()
    {
        var picture = new Texture2D(3, 2, mips: true) { Name = "Picture", Filter = TextureFilter.Nearest, Wrap = TextureWrap.Clamp };
        picture.SetPixel(2, 1, new Color(1f, 0.5f, 0f, 0.25f));
        var mask = new Texture2D(2, 2, TextureFormat.Alpha8);
        mask.SetPixel(1, 0, new Color(1f, 1f, 1f, 0.5f));
        var cube = new Texture3D(2, 1, 1) { Filter = TextureFilter.Nearest, Wrap = TextureWrap.Repeat, MipBias = 0.5f };
        cube.SetPixels([new Color32(1, 2, 3, 4), new Color32(5, 6, 7, 8)]);
        var sound = new AudioClip("Step", [0.125f, -0.25f, 0.5f, -1f, -1f, 0.75f], 2, 44100);
        var bundle = builder.Bundle("things");
        bundle.Add("Picture", picture);
        bundle.Add("Mask", mask);
        bundle.Add("Cube", cube);
        bundle.Add("Step", sound);
        bundle.AddFile("Picture2.png", picture.EncodePng());
        // AddFile takes the bytes as they are. The damage is noticed when the picture is loaded,
        // not when the bundle is built or opened.
        bundle.AddFile("Damaged.png", "This is no picture."u8.ToArray());
        OpenAll();

        var things = Open("things");
        foreach (var name in new[] { "picture", "picture2" })
            Assert.Equal(picture.GetPixel(2, 1), things.Get<Texture2D>(name)!.GetPixel(2, 1));
        var back = things.Get<Texture2D>("picture")!;
        Assert.Equal(("Picture", TextureFilter.Nearest, TextureWrap.Clamp, true), (back.Name, back.Filter, back.Wrap, back.HasMips));
        Assert.Equal(mask.GetPixel(1, 0), things.Get<Texture2D>("mask")!.GetPixel(1, 0));
        var cubeBack = things.Get<Texture3D>("cube")!;
        Assert.Equal((TextureFilter.Nearest, TextureWrap.Repeat, 0.5f), (cubeBack.Filter, cubeBack.Wrap, cubeBack.MipBias));
        Assert.Equal(cube.GetPixels(), cubeBack.GetPixels());
        var samples = new float[6];
        things.Get<AudioClip>("step")!.Read(samples, 0);
        // Exact comparison: the samples, including the extreme -1, must not change in storage.
        Assert.Equal([0.125f, -0.25f, 0.5f, -1f, -1f, 0.75f], samples);
        Assert.Null(things.Get<Texture2D>("damaged"));
        Assert.Contains("Damaged.png can't be read", Assert.Single(game.Log).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void Resources_are_found_by_path_and_type()
    {
        builder.Resources.Add("Storage/Version", new TextAsset("7"));
        builder.Resources.Add("Storage/Deeper/More", new TextAsset("8"));
        builder.Resources.Add("Misc/Data", new Recipe { portions = 3 });
        builder.Write(game.Host.DataFolder);
        PackagedData.Initialize(game.Host.DataFolder);
        // Content provided at run time is found together with the packed content.
        Resources.Provide("Storage/Provided", new TextAsset("9"));

        Assert.Equal("7", Resources.Get<TextAsset>("Storage/Version")!.Text);
        // Repeated requests return the same object instead of loading another one.
        Assert.Same(Resources.Get<Recipe>("Misc/Data"), Resources.Get<Recipe>("Misc/Data"));
        Assert.Equal("9", Resources.Get<TextAsset>("Storage/Provided")!.Text);
        Assert.Null(Resources.Get<TextAsset>("Misc/Data"));
        // Unlike in a bundle, the last part of the path isn't enough.
        Assert.Null(Resources.Get<TextAsset>("Version"));
        // The search includes deeper folders and provided texts. Each text is named after the last
        // part of its path.
        Assert.Equal(["More", "Provided", "Version"], Resources.GetTexts("Storage").Select(text => text.Name).Order());
    }

    /// <summary>
    /// Writes before it initialises, so that PackagedData finds the finished files. Content added
    /// to the builder afterwards isn't in them.
    /// </summary>
    private void OpenAll()
    {
        builder.Write(game.Host.DataFolder);
        PackagedData.Initialize(game.Host.DataFolder);
        foreach (var bundle in builder.Bundles) Open(bundle.Name);
    }

    private Bundle Open(string name, string folder = "AssetBundles/") => Answer(PackagedData.OpenBundle(folder + name))!;

    /// <summary>
    /// Steps the single frame that an opening needs and returns its result. An opening that fails
    /// still completes normally, with null and an error in the log, so callers that expect failure
    /// check for null.
    /// </summary>
    private Bundle? Answer(Task<Bundle?> opening)
    {
        game.StepFrames(1);
        Assert.True(opening.IsCompletedSuccessfully);
        return opening.GetAwaiter().GetResult();
    }

    private void Pack(string name, params (string Path, string Text)[] files)
    {
        PackagedData.Initialize(game.Host.DataFolder);
        using var archive = ZipFile.Open(Path.Combine(game.Host.DataFolder, name), ZipArchiveMode.Create);
        foreach (var (path, text) in files)
        {
            // Disposed at the end of each round, because an archive that is being created allows
            // one open entry at a time.
            using var entry = archive.CreateEntry(path).Open();
            entry.Write(Encoding.UTF8.GetBytes(text));
        }
    }

    private sealed class Recipe : DataAsset
    {
        public int portions;
        public Recipe? next;
        /// <summary>
        /// Not stored, so the tests can tell a call of OnLoaded from a restored value.
        /// </summary>
        [NotSerialized] public bool heardThatItIsWhole;

        protected internal override void OnLoaded() => heardThatItIsWhole = true;
    }

    /// <summary>
    /// Has a field for each kind of value the format must handle: texts, numbers, enums, vectors,
    /// lists, nested data, and references to assets, objects and components. Renaming one breaks
    /// the scene text and the messages that the tests spell out.
    /// </summary>
    private sealed class Pot : Component
    {
        public string title = "";
        public float heat;
        public float flavour;
        public DayOfWeek day;
        public Vector3[] spots = [];
        public List<DayOfWeek> days = [];
        public Recipe? recipe;
        public Recipe? circle;
        public SceneObject? stove;
        public Pot? itself;
        public List<EngineObject?> parts = [];
        public Inner inner = new();
        /// <summary>
        /// Left null on purpose, despite the type, to see what a stored null text becomes.
        /// </summary>
        public string forgotten = null!;
        [NotSerialized] public bool foundItsPlace;

        protected internal override void OnReset() => foundItsPlace = Object is not null;

        [Serializable]
        public sealed class Inner
        {
            public int[] numbers = [];
        }
    }
}
