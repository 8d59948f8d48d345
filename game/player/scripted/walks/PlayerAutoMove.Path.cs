using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

public partial class PlayerAutoMove
{
    /// <summary>An object that is notified when an automatic walk of the hero ends.</summary>
    public interface IPlayerAutoMoveCallbackHandler : IIdentifiable
    {
        void AutoMoveFinished(bool success);
    }

    /// <summary>A point to walk to. The rotation on arrival is left to the caller.</summary>
    public readonly record struct PathNode(Vector3 Position, Quaternion Rotation)
    {
        public PathNode(Transform place) : this(place.Position, place.Rotation)
        {
        }

        /// <summary>
        /// The position of the hero's object when he stands at this point. It is slightly higher than the point, because his collider keeps
        /// a small gap to the ground.
        /// </summary>
        public Vector3 SkinnedPosition => Position + Vector3.Up * PlayerManager.SkinWidth;
    }

    /// <summary>An automatic walk and its progress.</summary>
    public struct Path
    {
        public IIdentifiable? sender;
        public PathNode[] path;

        /// <summary>Speed as a fraction of the running speed.</summary>
        public float speed;

        /// <summary>Change of the speed per second.</summary>
        public float celleration;

        /// <summary>Turning speed in degrees per second.</summary>
        public float rotationSpeed;

        public IPlayerAutoMoveCallbackHandler? callbackHandler;

        /// <summary>Index of the node that the hero is walking to.</summary>
        public int index;

        public readonly PathNode Current => path[index];
        public readonly PathNode Last => path[Math.Max(index - 1, 0)];
        public readonly bool IsWalkable => (uint)index < (uint)path.Length;
        public readonly bool IsLastPoint => index >= path.Length - 1;

        /// <summary>Returns false at the end of the path.</summary>
        public bool MoveNext() => ++index < path.Length;

        public readonly void Write(IWriter writer)
        {
            // Saves can only store 255 nodes, so the passed ones of a longer path are omitted.
            var first = path.Length > byte.MaxValue ? index : 0;
            var count = Math.Min(path.Length - first, byte.MaxValue);
            writer.Write(IdentifierOf(sender));
            writer.Write((byte)count);
            foreach (var node in path.AsSpan(first, count))
            {
                writer.Write(node.Position);
                writer.Write(node.Rotation);
            }

            writer.Write(speed);
            writer.Write(celleration);
            writer.Write(rotationSpeed);
            writer.Write(IdentifierOf(callbackHandler));
            writer.Write((short)(index - first));
        }

        /// <summary>Reads all data of a walk, even if the objects that it refers to no longer exist.</summary>
        public static Path Read(IReader reader)
        {
            var read = new Path { sender = Find<IIdentifiable>(reader.ReadInt16(), out var isSenderMissing) };
            if (isSenderMissing) Log.WarningNoContext("PlayerAutoMove Sender could not be fetched");
            read.path = new PathNode[reader.ReadByte()];
            for (var i = 0; i < read.path.Length; i++) read.path[i] = new PathNode(reader.ReadVector3(), reader.ReadQuaternion());
            (read.speed, read.celleration, read.rotationSpeed) = (reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
            var handler = reader.ReadInt16();
            read.callbackHandler = Find<IPlayerAutoMoveCallbackHandler>(handler, out var isHandlerMissing);
            if (isHandlerMissing) Log.ErrorNoContext("Callbackhandler with identifier {0} could not be fetched", handler);
            read.index = reader.ReadInt16();
            return read;
        }

        private static short IdentifierOf(IIdentifiable? part) =>
            Liveness.IsAlive(part) ? part!.Identifier : (short)QuenbyCore.Identifiable.Identifier.Ignore;

        private static T? Find<T>(short identifier, out bool isMissing) where T : class
        {
            var found = identifier == (short)QuenbyCore.Identifiable.Identifier.Ignore ? null : IdentifiableManager.Get<T>(identifier);
            isMissing = found is null && identifier != (short)QuenbyCore.Identifiable.Identifier.Ignore;
            return found;
        }
    }
}
