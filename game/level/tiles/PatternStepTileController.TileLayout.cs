using System;
using System.Collections.Generic;
using Engine;

public sealed partial class PatternStepTileController
{
    /// <summary>The layout of a puzzle floor: its tiles, which of them are correct, and the path shown to the player.</summary>
    [Serializable]
    public sealed class TileLayout
    {
        public string name = "New Layout";

        /// <summary>The type of each tile, row by row.</summary>
        public TileType[] validTiles = [];

        /// <summary>The number of columns (x) and rows (y).</summary>
        public TileVisuals size = new(0, 0);

        /// <summary>Whether all tiles are locked after a wrong step and after the last correct one.</summary>
        public bool lockable;

        public List<TileVisuals> glowPoints = [];

        /// <summary>Types of tiles, as bit flags. Tiles with one of the first two bits count towards the goal.</summary>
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

        /// <summary>
        /// Returns a tile's offset from the centre of the floor, measured in tiles. Row numbers increase along the world's -x axis, column
        /// numbers along -z.
        /// </summary>
        public Vector3 GetPosition(int x, int y) => new(size.y * 0.5f - 0.5f - y, 0f, size.x * 0.5f - 0.5f - x);

        /// <summary>Returns the number of tiles that a wave in the given direction passes before it reaches the tile at (x, y).</summary>
        public int StepsOf(Direction direction, int x, int y) => direction switch
        {
            Direction.Up => size.y - y,
            Direction.Down => y,
            Direction.Left => size.x - x,
            Direction.Right => x,
            _ => 0,
        };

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
