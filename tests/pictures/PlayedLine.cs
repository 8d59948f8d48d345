using System;
using System.ComponentModel;
using System.Globalization;
using System.IO;
using Engine;
using QuenbyCore.Reflection;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;

/// <summary>
/// Plays the game by text commands and takes images, for example "go 6 5.9; use; wait 1; picture lid; strike 3; dart 8 5". Names are those
/// of enum members or properties: "press Start" (DeviceControl), "set PlagueDefeated 1" (Variable), "option TextureQuality Half"
/// (VimbrelConfiguration), "enter W00_L00_E02" (SceneEntryPoint), "give NUT" to add an item to the inventory, and "hand NUT" to use it on
/// an object (InventoryItemType). "walk", "look" and "tap" take a position on the screen, from 0 to 1 to the right and upwards. "see -40 2
/// 6" moves the camera to a position and shows 6 m above and below it; "see" resets the camera. For other input devices there are "keys W+D
/// 0.5", "point 0.2 0.5", "click 0.2 0.5" and "swipe 0.2 0.3 0.3 0.3 1". "compare name" saves the image with cached static scenery and a
/// completely redrawn one.
/// </summary>
internal sealed class PlayedLine(SteppedGame game, Action<string> takePicture, Action<double> frame)
{
    private Rehearsal? padPlayer;

    /// <summary>The simulated player. Created when first used, because the constructor connects a gamepad.</summary>
    private Rehearsal Player => padPlayer ??= new(game) { Frame = frame };

    /// <summary>Carries out commands line by line until the end of the input. Errors are printed.</summary>
    public void Listen(TextReader orders)
    {
        while (orders.ReadLine() is { } line)
        {
            try
            {
                Play(line);
            }
            catch (Exception fault) when (fault is TimeoutException or ArgumentException or FormatException)
            {
                padPlayer?.Steer(default);
                Console.WriteLine(fault.Message);
            }

            Console.WriteLine("ready");
        }
    }

    /// <summary>Carries out a line of commands separated by semicolons.</summary>
    public void Play(string line)
    {
        foreach (var order in line.Split([';', '\n'], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var words = order.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            float Number(int index, float usual = 0f) =>
                words.Length > index ? float.Parse(words[index], CultureInfo.InvariantCulture) : usual;
            switch (words[0])
            {
                case "go": Player.Go(Number(1), Number(2)); break;
                case "face": Player.Face(Number(1), Number(2)); break;
                case "walk" when Seen(Number(1), Number(2)) is var place: Player.Go(place.x, place.z, 5.0); break;
                case "look" when Seen(Number(1), Number(2)) is var place: Player.Face(place.x, place.z); break;
                case "see": See(words.Length > 1, new Vector3(Number(1), 0f, Number(2)), Number(3, 6f)); break;
                case "wait": Wait(Number(1, 1f)); break;
                case "keys": Keys(words[1], Number(2, 0.05f)); break;
                case "click": Click(new Vector2(Number(1), Number(2)), words.Length > 3); break;
                case "point": game.Host.FakeInput.MoveMouse(Pixel(Number(1), Number(2))); Wait(0.1f); break;
                case "swipe": Swipe(Number(1), Number(2), Number(3), Number(4), Number(5, 1f)); break;
                case "use": Player.Use(); break;
                case "hold": Hold(Number(1, 1f)); break;
                case "strike": Player.Strike((int)Number(1, 1f)); break;
                case "charge": Player.HoldBlow(); break;
                case "fight": Fight(Number(1, 10f), new Vector3(Number(2), 0f, Number(3))); break;
                case "fence":
                    var done = Time.UnscaledNow + Number(1, 10f);
                    new Fencer(Player).Fight(Number(2), Number(3), () => Time.UnscaledNow >= done, "time over");
                    break;
                case "dart": Player.Dart(Number(1), Number(2)); break;
                case "push": Push(new Vector3(Number(1), 0f, Number(2)), Number(3, 0.5f)); break;
                case "drag":
                    var end = Time.UnscaledNow + Number(3, 1f) + 0.8f;
                    Player.Drag(new Vector3(Number(1), 0f, Number(2)), () => Time.UnscaledNow >= end, "time over", Number(3, 1f) + 2f);
                    break;
                case "enter": Player.Enter(Enum.Parse<SceneEntryPoint>(words[1])); break;
                case "set": VariableManager.Set(Enum.Parse<Variable>(words[1]), (byte)Number(2)); break;
                case "option": Option(words[1], words[2]); break;
                case "give": InventoryManager.Instance!.AddInventoryItem(Enum.Parse<InventoryItemType>(words[1]), silent: true); break;
                case "hand": Player.Give(Enum.Parse<InventoryItemType>(words[1])); break;
                case "find": CollectibleManager.AddCollectible(Enum.Parse<CollectibleType>(words[1])); break;
                case "travel":
                    SceneManager.LoadScene(Enum.Parse<SceneEntryPoint>(words[1]), SceneManager.LoadMode.UseLoadscreen, doSave: true);
                    break;
                case "cheat": SceneObject.FindFirst<DeveloperCheats>()!.InvokeVoid(words[1]); break;
                case "tap": Tap(Number(1), Number(2)); break;
                case "press": Player.Press(Enum.Parse<DeviceControl>(words[1])); break;
                case "picture": takePicture(words.Length > 1 ? words[1] : "played"); break;
                case "compare": Console.WriteLine(KeptScenery.Compare().Tell(words[1])); break;
                case "where" when words.Length > 1:
                    var name = string.Join(' ', words[1..]);
                    Console.WriteLine($"{name}: {SceneObject.Find(name)?.Transform.Position.ToString() ?? "nowhere"}");
                    break;
                case "tell":
                    var receiver = string.Join(' ', words[1..]);
                    var told = SceneObject.Find(receiver)?.Get<PingableStateBehaviour>()
                        ?? throw new ArgumentException($"There is no object \"{receiver}\" that can receive signals.");
                    told.AppearPinged(null, new PingParameter { parameterType = PingParameterType.Bool, boolParameter = true });
                    break;
                case "where": Console.WriteLine($"{Rehearsal.Hero} idle: {PlayerManager.IsIdle}, after {Time.UnscaledNow:0} s"); break;
                default: throw new ArgumentException($"Unknown command: \"{order}\". tests/pictures/PlayedLine.cs lists all commands.");
            }
        }
    }

    /// <summary>Changes and saves an option, because some options only take effect when saved.</summary>
    private static void Option(string name, string value)
    {
        var option = (IValueStore)typeof(VimbrelConfiguration).GetProperty(name)!.GetValue(SaveManager.Configuration)!;
        option.SetValueAsObject(TypeDescriptor.GetConverter(option.GetTypeOfValue()).ConvertFromInvariantString(value));
        option.Save();
    }

    private static Vector2 Pixel(float x, float y) => new(x * Display.Width, y * Display.Height);

    private void Wait(float seconds)
    {
        for (var passed = 0f; passed < seconds - 0.01f; passed += 1f / 60f) game.StepFrames(1);
    }

    /// <summary>Holds several keys down together, for example "W+D".</summary>
    private void Keys(string names, float seconds)
    {
        var keys = Array.ConvertAll(names.Split('+'), Enum.Parse<Key>);
        foreach (var key in keys) game.Host.FakeInput.Press(key);
        Wait(seconds);
        foreach (var key in keys) game.Host.FakeInput.Release(key);
        Wait(0.05f);
    }

    private void Click(Vector2 at, bool isRight)
    {
        var button = isRight ? MouseControl.RightButton : MouseControl.LeftButton;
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
        input.MoveTouch(2, Pixel(toX, toY));
        Wait(seconds);
        input.EndTouch(2, Pixel(toX, toY));
        Wait(0.05f);
    }

    private void Hold(float seconds)
    {
        var end = Time.UnscaledNow + seconds;
        Player.HoldUse(() => Time.UnscaledNow >= end, "time over", seconds + 1f);
    }

    private static void See(bool isHeld, Vector3 middle, float halfHeight)
    {
        CameraManager.CameraController!.isActive = !isHeld;
        if (!isHeld) return;
        CameraManager.Camera!.OrthographicSize = halfHeight;
        CameraManager.Camera.Transform.Position = Vimbrel.Content.Views.PlaceFor(middle);
    }

    /// <summary>Fights all enemies near the hero for the given number of seconds. Single commands would be too slow for a fight.</summary>
    private void Fight(float seconds, Vector3 towards)
    {
        var (post, end) = (Rehearsal.Hero, Time.UnscaledNow + seconds);
        new Fighter(Player).Fight(post.x, post.z, () => Time.UnscaledNow >= end, "time over", towards, seconds * 2f);
    }

    /// <summary>Taps a position on the screen: (0, 0) is the bottom left corner, (1, 1) the top right one.</summary>
    private void Tap(float x, float y)
    {
        var at = Pixel(x, y);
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
        return ray.Origin + ray.Direction * ((Rehearsal.Hero.y - ray.Origin.y) / ray.Direction.y);
    }

    private void Push(Vector3 way, float seconds)
    {
        Player.Steer(way);
        Player.Wait(seconds);
        Player.Steer(default);
    }
}
