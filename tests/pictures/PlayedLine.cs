/*
 * Turns short text commands into simulated input and direct changes of the game's state. Listen
 * reads lines and hands each to TryPlay, which reports the expected failures, and Play splits the
 * line and runs its commands in order. Movement and fighting go through the Rehearsal player,
 * while mouse, keys and touches go to the host's fake input. The game only advances when frames
 * are stepped, so every simulated press here is followed by a wait before its release. Positions
 * on the screen are fractions from 0 to 1 and are converted by Pixel or Seen.
 */
using System;
using System.ComponentModel;
using System.Globalization;
using System.IO;
using Engine;
using QuenbyCore.Reflection;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;

/// <summary>Plays the game by text commands and takes images.</summary>
internal sealed class PlayedLine(SteppedGame game, Action<string> takePicture, Action<double> frame)
{
    /// <summary>The commands, as shown by the program's option --help.</summary>
    public const string Commands = """
        Commands of --play, separated by semicolons
          X and Z are a position in the level, or a direction in metres. U and V are a position on the screen, from 0 to 1 to the right and
          upwards. Values in brackets can be left out. Names in capitals are members of the enum or class in parentheses.

          go X Z, face X Z               runs to a position, or turns to it
          walk U V, look U V             the same for a position on the screen
          push X Z [SECONDS]             walks in a direction
          dart X Z                       dodges towards a position
          use, hold [SECONDS]            presses the use button, or holds it
          drag X Z [SECONDS]             takes hold of an object and moves it in a direction
          strike [TIMES], charge         attacks, or attacks with full strength
          fight [SECONDS [X Z]]          fights all enemies nearby, and attacks in a direction in between
          fence SECONDS X Z              fights a boss from a position
          hand ITEM                      uses an item from the inventory on the nearest object, such as NUT (InventoryItemType)
          press CONTROL                  presses a button of the gamepad, such as Start (DeviceControl)
          keys KEY+KEY [SECONDS]         presses keys together, such as W+D (Key)
          point U V, click U V [right]   moves the mouse, or clicks
          tap U V, swipe U V U V [SECONDS]
                                         touches the screen, or draws a finger over it
          wait [SECONDS]                 waits

          picture [NAME]                 writes an image
          compare NAME                   writes two: one with cached static scenery, and one that is drawn anew
          see [X Z [HEIGHT]]             shows a position and this many metres above and below it; without a position, follows the hero
          where [OBJECT]                 prints the position of an object or of the hero

          enter ENTRANCE                 goes to an entrance, such as W00_L00_E02 (SceneEntryPoint)
          travel ENTRANCE                the same with the map
          give ITEM, find PICTURE        adds an item to the inventory, or a picture to the album (InventoryItemType, CollectibleType)
          set VARIABLE VALUE             changes the story, such as PlagueDefeated 1 (Variable)
          option NAME VALUE              changes an option, such as TextureQuality Half (VimbrelConfiguration)
          tell OBJECT                    sends a signal to an object
          cheat NAME                     uses a developer tool (DeveloperCheats); the game must have been started with "cheats"
        """;

    /// <summary>
    /// Stays null until a command needs the player. TryPlay reads this field directly, so that
    /// handling an error doesn't connect a gamepad.
    /// </summary>
    private Rehearsal? padPlayer;

    /// <summary>The simulated player. Created when first used, because the constructor connects a gamepad.</summary>
    private Rehearsal Player => padPlayer ??= new(game) { Frame = frame };

    /// <summary>Carries out commands line by line until the end of the input.</summary>
    public void Listen(TextReader orders)
    {
        // "ready" is printed after failed lines too, so whoever reads the output knows when the
        // next line can be sent. The loop ends when ReadLine returns null.
        while (orders.ReadLine() is { } line)
        {
            TryPlay(line);
            Console.WriteLine("ready");
        }
    }

    /// <summary>
    /// Carries out a line of commands separated by semicolons. If one can't be carried out, prints the reason and returns false.
    /// </summary>
    public bool TryPlay(string line)
    {
        // Only time-outs and faulty arguments or numbers are reported as text; any other exception
        // passes through to the caller.
        try
        {
            Play(line);
            return true;
        }
        catch (Exception fault) when (fault is TimeoutException or ArgumentException or FormatException)
        {
            // A command that is interrupted while steering would otherwise leave the hero walking,
            // because the direction holds until it is changed.
            padPlayer?.Steer(default);
            Console.WriteLine(fault.Message);
            return false;
        }
    }

    /// <summary>
    /// Commands take effect one by one, so a failure skips the rest of the line but undoes nothing:
    /// in "go 1 2; jump; use" the hero still runs, "jump" is reported as unknown, and "use" is
    /// never reached.
    /// </summary>
    private void Play(string line)
    {
        // Empty commands are dropped, so "use;;wait" gives two commands, and each has at least one
        // word for the switch below.
        foreach (var order in line.Split([';', '\n'], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var words = order.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // A missing number takes the usual value, but one that can't be read throws a
            // FormatException, which TryPlay prints. The invariant culture keeps "1.5" valid
            // whatever the computer's language is.
            float Number(int index, float usual = 0f) =>
                words.Length > index ? float.Parse(words[index], CultureInfo.InvariantCulture) : usual;
            // For words without a sensible default: a missing one ends the line with an
            // ArgumentException. Names that Enum.Parse doesn't know end it the same way.
            string Word(int index) =>
                words.Length > index ? words[index] : throw new ArgumentException($"The command \"{order}\" is incomplete; see --help.");
            switch (words[0])
            {
                case "go": Player.Go(Number(1), Number(2)); break;
                case "face": Player.Face(Number(1), Number(2)); break;
                // The pattern "is var" matches any value, so the condition only serves to compute
                // the position and name it for this case.
                case "walk" when Seen(Number(1), Number(2)) is var place: Player.Go(place.x, place.z, 5.0); break;
                case "look" when Seen(Number(1), Number(2)) is var place: Player.Face(place.x, place.z); break;
                // A position after "see" holds the camera there, with 6 metres above and below
                // unless a height is given; "see" alone releases it.
                case "see": See(words.Length > 1, new Vector3(Number(1), 0f, Number(2)), Number(3, 6f)); break;
                case "wait": Wait(Number(1, 1f)); break;
                case "keys": Keys(Word(1), Number(2, 0.05f)); break;
                // Any fourth word makes this a right click, not just "right".
                case "click": Click(new Vector2(Number(1), Number(2)), words.Length > 3); break;
                case "point": game.Host.FakeInput.MoveMouse(Pixel(Number(1), Number(2))); Wait(0.1f); break;
                case "swipe": Swipe(Number(1), Number(2), Number(3), Number(4), Number(5, 1f)); break;
                case "use": Player.Use(); break;
                case "hold": Hold(Number(1, 1f)); break;
                case "strike": Player.Strike((int)Number(1, 1f)); break;
                case "charge": Player.HoldBlow(); break;
                case "fight": Fight(Number(1, 10f), new Vector3(Number(2), 0f, Number(3))); break;
                case "fence":
                    // The deadline is fixed before the fight starts and uses unscaled time. Here
                    // the seconds come first and the position second, unlike in "push" and "drag".
                    var done = Time.UnscaledNow + Number(1, 10f);
                    new Fencer(Player).Fight(Number(2), Number(3), () => Time.UnscaledNow >= done, "time over");
                    break;
                case "dart": Player.Dart(Number(1), Number(2)); break;
                case "push": Push(new Vector3(Number(1), 0f, Number(2)), Number(3, 0.5f)); break;
                case "drag":
                    // For "drag 1 0 1", the condition comes true after 1.8 s, which is below the 3
                    // passed as the last argument. Change the two together, so that the order is
                    // kept.
                    var end = Time.UnscaledNow + Number(3, 1f) + 0.8f;
                    Player.Drag(new Vector3(Number(1), 0f, Number(2)), () => Time.UnscaledNow >= end, "time over", Number(3, 1f) + 2f);
                    break;
                case "enter": Player.Enter(Enum.Parse<SceneEntryPoint>(Word(1))); break;
                // Story variables are stored as bytes, and leaving out the value sets 0.
                case "set": VariableManager.Set(Enum.Parse<Variable>(Word(1)), (byte)Number(2)); break;
                case "option": Option(Word(1), Word(2)); break;
                case "give": InventoryManager.Instance!.AddInventoryItem(Enum.Parse<InventoryItemType>(Word(1)), silent: true); break;
                case "hand": Player.Give(Enum.Parse<InventoryItemType>(Word(1))); break;
                case "find": CollectibleManager.AddCollectible(Enum.Parse<CollectibleType>(Word(1))); break;
                case "travel":
                    SceneManager.LoadScene(Enum.Parse<SceneEntryPoint>(Word(1)), SceneManager.LoadMode.UseLoadscreen, doSave: true);
                    break;
                case "cheat":
                    // The tools are looked up at each use, and their absence becomes an
                    // ArgumentException, so that it is printed like any faulty command.
                    var tools = SceneObject.FindFirst<DeveloperCheats>()
                        ?? throw new ArgumentException("There are no developer tools, because the game was started without \"cheats\".");
                    tools.InvokeVoid(Word(1));
                    break;
                case "tap": Tap(Number(1), Number(2)); break;
                case "press": Player.Press(Enum.Parse<DeviceControl>(Word(1))); break;
                case "picture": takePicture(words.Length > 1 ? words[1] : "played"); break;
                case "compare": Console.WriteLine(KeptScenery.Compare().Tell(Word(1))); break;
                // With a name, this case prints an object's position; without one, the condition
                // fails and the later "where" prints the hero's. The remaining words are joined
                // again, because object names can contain spaces.
                case "where" when words.Length > 1:
                    var name = string.Join(' ', words[1..]);
                    Console.WriteLine($"{name}: {SceneObject.Find(name)?.Transform.Position.ToString() ?? "nowhere"}");
                    break;
                case "tell":
                    var receiver = string.Join(' ', words[1..]);
                    // A missing object and an object without the component end in the same
                    // message.
                    var told = SceneObject.Find(receiver)?.Get<PingableStateBehaviour>()
                        ?? throw new ArgumentException($"There is no object \"{receiver}\" that can receive signals.");
                    told.AppearPinged(null, new PingParameter { parameterType = PingParameterType.Bool, boolParameter = true });
                    break;
                case "where": Console.WriteLine($"{Rehearsal.Hero} idle: {PlayerManager.IsIdle}, after {Time.UnscaledNow:0} s"); break;
                default: throw new ArgumentException($"Unknown command: \"{order}\". --help lists all commands.");
            }
        }
    }

    /// <summary>Changes and saves an option, because some options only take effect when saved.</summary>
    private static void Option(string name, string value)
    {
        // The name must match a public property exactly, including its case.
        var property = typeof(VimbrelConfiguration).GetProperty(name) ?? throw new ArgumentException($"There is no option \"{name}\".");
        var option = (IValueStore)property.GetValue(SaveManager.Configuration)!;
        // The converter for the option's own type reads the text, so "Half" becomes an enum member
        // and "1" a number, without a case for each type.
        option.SetValueAsObject(TypeDescriptor.GetConverter(option.GetTypeOfValue()).ConvertFromInvariantString(value));
        option.Save();
    }

    /// <summary>
    /// Converts fractions of the screen to pixels: on a screen 1920 pixels wide, 0.5 becomes 960.
    /// </summary>
    private static Vector2 Pixel(float x, float y) => new(x * Display.Width, y * Display.Height);

    private void Wait(float seconds)
    {
        // Counts in frames of a sixtieth of a second. The margin of 0.01 keeps rounding errors
        // from adding a frame: 0.05 s gives 3 frames and 1 s gives 60. Zero or less steps no frame
        // at all.
        for (var passed = 0f; passed < seconds - 0.01f; passed += 1f / 60f) game.StepFrames(1);
    }

    /// <summary>Holds several keys down together, for example "W+D".</summary>
    private void Keys(string names, float seconds)
    {
        // All names are converted before the first key is pressed, so an unknown name can't leave
        // another key held down.
        var keys = Array.ConvertAll(names.Split('+'), Enum.Parse<Key>);
        foreach (var key in keys) game.Host.FakeInput.Press(key);
        Wait(seconds);
        foreach (var key in keys) game.Host.FakeInput.Release(key);
        // Steps a few frames after the release, so the game notices it before the next command
        // presses something.
        Wait(0.05f);
    }

    private void Click(Vector2 at, bool isRight)
    {
        var button = isRight ? MouseControl.RightButton : MouseControl.LeftButton;
        // The pointer has to arrive some frames before the button goes down, and the button has to
        // stay down for some frames, because the game only sees input when a frame is stepped.
        game.Host.FakeInput.MoveMouse(Pixel(at.x, at.y));
        Wait(0.05f);
        game.Host.FakeInput.Press(button);
        Wait(0.05f);
        game.Host.FakeInput.Release(button);
        Wait(0.05f);
    }

    /// <summary>Touches the screen, moves the touch to another position and holds it there.</summary>
    private void Swipe(float x, float y, float toX, float toY, float seconds)
    {
        var input = game.Host.FakeInput;
        input.AddTouchScreen();
        input.Touch(2, Pixel(x, y));
        Wait(0.05f);
        // The finger jumps to its destination in one go, so the seconds are the time it rests
        // there and not the duration of a gradual movement.
        input.MoveTouch(2, Pixel(toX, toY));
        Wait(seconds);
        input.EndTouch(2, Pixel(toX, toY));
        Wait(0.05f);
    }

    private void Hold(float seconds)
    {
        var end = Time.UnscaledNow + seconds;
        // For "hold 2", the condition comes true after 2 s, and the last argument, 3, leaves a
        // second to spare.
        Player.HoldUse(() => Time.UnscaledNow >= end, "time over", seconds + 1f);
    }

    private static void See(bool isHeld, Vector3 middle, float halfHeight)
    {
        // The controller is switched off first, because it would otherwise move the camera away
        // from the position set below. When it is switched on again, it takes over by itself and
        // nothing else has to be restored.
        CameraManager.CameraController!.isActive = !isHeld;
        if (!isHeld) return;
        CameraManager.Camera!.OrthographicSize = halfHeight;
        CameraManager.Camera.Transform.Position = Vimbrel.Content.Views.PlaceFor(middle);
    }

    /// <summary>Fights all enemies near the hero for the given number of seconds. Single commands would be too slow for a fight.</summary>
    private void Fight(float seconds, Vector3 towards)
    {
        // Remembers where the hero stands at the start and passes this to the fighter as its
        // position, so it doesn't change with the hero's movements.
        var (post, end) = (Rehearsal.Hero, Time.UnscaledNow + seconds);
        new Fighter(Player).Fight(post.x, post.z, () => Time.UnscaledNow >= end, "time over", towards, seconds * 2f);
    }

    /// <summary>Taps a position on the screen: (0, 0) is the bottom left corner, (1, 1) the top right one.</summary>
    private void Tap(float x, float y)
    {
        var at = Pixel(x, y);
        // Adds the touch screen before the first touch. The touch has number 1 here and 2 in
        // Swipe, and each must end with the number it began with.
        game.Host.FakeInput.AddTouchScreen();
        game.Host.FakeInput.Touch(1, at);
        Wait(0.05f);
        game.Host.FakeInput.EndTouch(1, at);
        Wait(0.05f);
    }

    /// <summary>
    /// Converts a screen position to the point in the level that is visible there, at the height of the hero's feet. (0, 0) is the lower
    /// left corner of the screen, (1, 1) the upper right one. Commands can thus refer to what an image shows.
    /// </summary>
    private static Vector3 Seen(float x, float y)
    {
        var ray = CameraManager.Camera!.ScreenRay(new Vector3(x * Display.Width, y * Display.Height, 0f));
        // Follows the ray until it reaches the height of the hero's feet. If it starts at height
        // 10, falls by 0.5 per unit and the feet are at 0, the factor is -10 / -0.5 = 20. The ray
        // must not be horizontal, since it would never reach that height.
        return ray.Origin + ray.Direction * ((Rehearsal.Hero.y - ray.Origin.y) / ray.Direction.y);
    }

    private void Push(Vector3 way, float seconds)
    {
        // The direction stays in force while the player waits, and only the empty one at the end
        // stops the hero.
        Player.Steer(way);
        Player.Wait(seconds);
        Player.Steer(default);
    }
}
