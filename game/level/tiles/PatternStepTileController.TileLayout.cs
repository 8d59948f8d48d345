using System;
using System.Collections.Generic;
using Engine;

public sealed partial class PatternStepTileController
{
    /// <summary>Which tiles there are, which of them are right, and the way that is shown.</summary>
    [Serializable]
    public sealed class TileLayout
    {
        public string name = "New Layout";

        /// <summary>Row by row.</summary>
        public TileType[] validTiles = [];

        /// <summary>Columns and rows.</summary>
        public TileVisuals size = new(0, 0);

        /// <summary>One wrong step ends it, and so does the last right one.</summary>
        public bool lockable;

        public List<TileVisuals> glowPoints = [];

        /// <summary>Bits: what counts toward the goal has one of the first two.</summary>
        public enum TileType
        {
            Invalid = 0,
            PlayerValid = 1,
            BoxValid = 2,
            PlayerBoxValid = 3,
            NonExistant = 4,
        }

        public int IndexOf(TileVisuals cell) => cell.x + cell.y * size.x;

        public bool Contains(int x, int y) => x >= 0 && y >= 0 && x < size.x && y < size.y;

        /// <summary>In tiles from the middle: rows run along −x of the world, columns along −z.</summary>
        public Vector3 GetPosition(int x, int y) => new(size.y * 0.5f - 0.5f - y, 0f, size.x * 0.5f - 0.5f - x);

        /// <summary>How many tiles a wave has gone through before it comes here.</summary>
        public int StepsOf(Direction direction, int x, int y) => direction switch
        {
            Direction.Up => size.y - y,
            Direction.Down => y,
            Direction.Left => size.x - x,
            Direction.Right => x,
            _ => 0,
        };

        /// <summary>A cell.</summary>
        [Serializable]
        public sealed class TileVisuals
        {
            public int x;
            public int y;
            public TileType tile = TileType.PlayerValid;

            public TileVisuals()
            {
            }

            public TileVisuals(int x, int y) => (this.x, this.y) = (x, y);
        }
    }
}
