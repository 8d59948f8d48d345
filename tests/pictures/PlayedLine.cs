using System;
using System.Globalization;
using System.IO;
using Engine;
using QuenbyCore.Reflection;
using Vimbrel.Tests.Kit;

/// <summary>
/// Plays the game by a line of words, and takes pictures: "go 6 5.9; use; wait 1; picture lid; strike 3; dart 8 5". Buttons are named as in
/// DeviceControl: "press Start", the story's numbers as in Variable: "set PlagueDefeated 1", ways in as in SceneEntryPoint:
/// "enter W00_L00_E02", things for the bag as in InventoryItemType: "give NUT". "walk" and "look" mean a place of the picture, like
/// "tap": from 0 to 1 to the right and upwards. "see -40 2 6" puts the eye there, half a picture 6 m high, and "see" gives it back.
/// </summary>
internal sealed class PlayedLine(SteppedGame game, Action<string> takePicture)
{
    private readonly Rehearsal player = new(game);

    /// <summary>Plays line by line until nobody writes any more. What can't be done is told, and the game goes on.</summary>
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
                player.Steer(default);
                Console.WriteLine(fault.Message);
            }

            Console.WriteLine("ready");
        }
    }

    /// <summary>Only what is looked at has to be drawn.</summary>
    public void Play(string line)
    {
        foreach (var order in line.Split([';', '\n'], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var words = order.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            float Number(int index, float usual = 0f) =>
                words.Length > index ? float.Parse(words[index], CultureInfo.InvariantCulture) : usual;
            switch (words[0])
            {
                case "go": player.Go(Number(1), Number(2)); break;
                case "face": player.Face(Number(1), Number(2)); break;
                case "walk" when Seen(Number(1), Number(2)) is var place: player.Go(place.x, place.z, 5.0); break;
                case "look" when Seen(Number(1), Number(2)) is var place: player.Face(place.x, place.z); break;
                case "see": See(words.Length > 1, new Vector3(Number(1), 0f, Number(2)), Number(3, 6f)); break;
                case "wait": player.Wait(Number(1, 1f)); break;
                case "use": player.Use(); break;
                case "hold": Hold(Number(1, 1f)); break;
                case "strike": player.Strike((int)Number(1, 1f)); break;
                case "charge": player.HoldBlow(); break;
                case "fight": Fight(Number(1, 10f), new Vector3(Number(2), 0f, Number(3))); break;
                case "dart": player.Dart(Number(1), Number(2)); break;
                case "push": Push(new Vector3(Number(1), 0f, Number(2)), Number(3, 0.5f)); break;
                case "drag":
                    var end = Time.UnscaledNow + Number(3, 1f) + 0.8f;
                    player.Drag(new Vector3(Number(1), 0f, Number(2)), () => Time.UnscaledNow >= end, "time over", Number(3, 1f) + 2f);
                    break;
                case "enter": player.Enter(Enum.Parse<SceneEntryPoint>(words[1])); break;
                case "set": VariableManager.Set(Enum.Parse<Variable>(words[1]), (byte)Number(2)); break;
                case "give": InventoryManager.Instance!.AddInventoryItem(Enum.Parse<InventoryItemType>(words[1]), silent: true); break;
                case "travel":
                    SceneManager.LoadScene(Enum.Parse<SceneEntryPoint>(words[1]), SceneManager.LoadMode.UseLoadscreen, doSave: true);
                    break;
                case "cheat": SceneObject.FindFirst<DeveloperCheats>()!.InvokeVoid(words[1]); break;
                case "tap": Tap(Number(1), Number(2)); break;
                case "press": player.Press(Enum.Parse<DeviceControl>(words[1])); break;
                case "picture": takePicture(words.Length > 1 ? words[1] : "played"); break;
                case "where" when words.Length > 1:
                    var name = string.Join(' ', words[1..]);
                    Console.WriteLine($"{name}: {SceneObject.Find(name)?.Transform.Position.ToString() ?? "nowhere"}");
                    break;
                case "tell":
                    var told = SceneObject.Find(string.Join(' ', words[1..]))?.Get<PingableStateBehaviour>()
                        ?? throw new ArgumentException("Nobody there can be told anything.");
                    told.AppearPinged(null, new PingParameter { parameterType = PingParameterType.Bool, boolParameter = true });
                    break;
                case "where": Console.WriteLine($"{Rehearsal.Hero} idle: {PlayerManager.IsIdle}"); break;
                default: throw new ArgumentException($"Nobody knows how to \"{order}\".");
            }
        }
    }

    private void Hold(float seconds)
    {
        var end = Time.UnscaledNow + seconds;
        player.HoldUse(() => Time.UnscaledNow >= end, "time over", seconds + 1f);
    }

    private static void See(bool isHeld, Vector3 middle, float halfHeight)
    {
        CameraManager.CameraController!.isActive = !isHeld;
        if (!isHeld) return;
        CameraManager.Camera!.OrthographicSize = halfHeight;
        CameraManager.Camera.Transform.Position = Vimbrel.Content.Views.PlaceFor(middle);
    }

    /// <summary>Beats whoever comes, by fair means, as fast as a hand is who has no time to look at pictures.</summary>
    private void Fight(float seconds, Vector3 towards)
    {
        var (post, end) = (Rehearsal.Hero, Time.UnscaledNow + seconds);
        new Fighter(player).Fight(post.x, post.z, () => Time.UnscaledNow >= end, "time over", towards, seconds * 2f);
    }

    /// <summary>Touches a place of the screen, from 0 to 1 to the right and upwards.</summary>
    private void Tap(float x, float y)
    {
        var at = new Vector2(x * Display.Width, y * Display.Height);
        game.Host.FakeInput.AddTouchScreen();
        game.Host.FakeInput.Touch(1, at);
        player.Wait(0.05);
        game.Host.FakeInput.EndTouch(1, at);
        player.Wait(0.05);
    }

    /// <summary>
    /// What lies under a place of the picture, from 0 to 1 to the right and upwards, on the height where the hero stands: for
    /// whoever knows no more than he sees.
    /// </summary>
    private static Vector3 Seen(float x, float y)
    {
        var ray = CameraManager.Camera!.ScreenRay(new Vector3(x * Display.Width, y * Display.Height, 0f));
        return ray.Origin + ray.Direction * ((Rehearsal.Hero.y - ray.Origin.y) / ray.Direction.y);
    }

    private void Push(Vector3 way, float seconds)
    {
        player.Steer(way);
        player.Wait(seconds);
        player.Steer(default);
    }
}
