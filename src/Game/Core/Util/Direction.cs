namespace LastOrders;

/// <summary>One of the six sides of a thing, or of the world.</summary>
public enum Direction { Up, Down, Forward, Backward, Left, Right }

public static class Directions
{
    extension(Direction side)
    {
        /// <summary>Of length 1.</summary>
        public Vector3 Axis => side switch
        {
            Direction.Up => Vector3.UnitY,
            Direction.Down => -Vector3.UnitY,
            Direction.Forward => Vector3.UnitZ,
            Direction.Backward => -Vector3.UnitZ,
            Direction.Left => -Vector3.UnitX,
            _ => Vector3.UnitX,
        };
    }
}
