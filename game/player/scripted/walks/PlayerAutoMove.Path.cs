using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

public partial class PlayerAutoMove
{
    /// <summary>Whoever has the hero led and wants to hear of his arrival.</summary>
    public interface IPlayerAutoMoveCallbackHandler : IIdentifiable
    {
        void AutoMoveFinished(bool success);
    }

    /// <summary>A place to go to. How one stands there is for whoever asked.</summary>
    public readonly record struct PathNode(Vector3 Position, Quaternion Rotation)
    {
        public PathNode(Transform place) : this(place.Position, place.Rotation)
        {
        }

        /// <summary>Where the hero's object is when he stands there.</summary>
        public Vector3 SkinnedPosition => Position + Vector3.Up * PlayerManager.SkinWidth;
    }

    /// <summary>A walk, and how far it has got.</summary>
    public struct Path
    {
        public IIdentifiable? sender;
        public PathNode[] path;

        /// <summary>How fast he goes, as a share of a run.</summary>
        public float speed;

        /// <summary>How much faster or slower he gets in a second.</summary>
        public float celleration;

        /// <summary>Degrees per second.</summary>
        public float rotationSpeed;

        public IPlayerAutoMoveCallbackHandler? callbackHandler;

        /// <summary>The node to which he goes now.</summary>
        public int index;

        public readonly PathNode Current => path[index];
        public readonly PathNode Last => path[Math.Max(index - 1, 0)];
        public readonly bool IsWalkable => (uint)index < (uint)path.Length;
        public readonly bool IsLastPoint => index >= path.Length - 1;

        /// <summary>False at the end of the way.</summary>
        public bool MoveNext() => ++index < path.Length;

        public readonly void Write(IWriter writer)
        {
            // A save counts to 255. Of a longer way it keeps what still lies ahead.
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

        /// <summary>Reads the whole record, also when whom it names has gone.</summary>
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
