using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Saves the views that components of the level have requested, and the progress of the camera.</summary>
public partial class CameraController
{
    public override void GetState(IWriter writer)
    {
        var senders = CameraTargetQueue.Select(static queued => queued.Sender).OfType<ErrorLessStateBehaviour>()
            .Where(static sender => sender.Exists() && !sender.IgnoreIdentifier()).ToList();
        writer.WriteByte(senders.Count);
        foreach (var sender in senders) writer.Write(sender.Identifier);

        bool travels = MoveMode == TargetMode.Interpolate, zooms = ZoomMode == TargetMode.Interpolate;
        writer.WriteFlags(travels, zooms);

        if (travels)
        {
            writer.Write(moveStartPosition);
            writer.Write(moveStartTime - Time);
        }

        if (zooms)
        {
            writer.Write(zoomStartPosition);
            writer.Write(zoomStartTime - Time);
        }

        positionSmoothing.GetState(writer);
        zoomSmoothing.GetState(writer);
    }

    public override void SetState(IReader reader)
    {
        CameraTargetQueue.Clear();
        for (int count = reader.ReadByte(); count > 0; count--) Requeue(reader.ReadInt16());
        currentQueuedTarget = FirstCameraTarget;

        var (travels, zooms) = reader.ReadFlags();
        if (travels) (moveStartPosition, moveStartTime) = (reader.ReadVector3(), reader.ReadSingle() + Time);
        if (zooms) (zoomStartPosition, zoomStartTime) = (reader.ReadSingle(), reader.ReadSingle() + Time);
        positionSmoothing.SetState(reader);
        zoomSmoothing.SetState(reader);
        isShaking = false;
        Warp();
    }

    private void Requeue(short identifier)
    {
        var sender = IdentifiableManager.Get<IIdentifiable>(identifier);
        switch (sender)
        {
            case CameraBehaviourPingable pingable:
                CameraTargetQueue.Add(new QueuedCameraTarget(pingable, pingable.cameraTarget, pingable.priority));
                break;
            case CameraBehaviourActivatable activatable:
                CameraTargetQueue.Add(new QueuedCameraTarget(activatable, activatable.cameraTarget, activatable.priority));
                break;
            default:
                this.Error("Unknown object {0} from identifier {1}.", sender, identifier);
                break;
        }
    }
}
