using Engine;

/// <summary>A beam between two points. Its two bones are at the ends and face each other.</summary>
public sealed class HoloRay : Component
{
    public Transform target01 = null!;
    public Transform target02 = null!;
    public Transform bone01 = null!;
    public Transform bone02 = null!;

    protected override void OnFrame()
    {
        var up = CameraManager.Transform?.Forward ?? Vector3.Up;
        var way = target01.Position - target02.Position;
        if (way == Vector3.Zero) return;
        bone01.SetPlacement(target02.Position, Quaternion.LookRotation(way, up));
        bone02.SetPlacement(target01.Position, Quaternion.LookRotation(-way, up));
    }
}
