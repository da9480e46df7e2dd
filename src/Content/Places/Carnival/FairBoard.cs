using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>What shines at a stall: its figures, and bulbs that can be lit one by one.</summary>
internal static class FairBoard
{
    private static readonly Vector4 Amber = new(1, 0.62f, 0.16f, 1);
    private static readonly Mesh Lit = Bulb(new("bulb on") { Glow = new(3.4f, 1.7f, 0.5f) });
    private static readonly Mesh Dark = Bulb(new("bulb off") { Colour = new(0.42f, 0.30f, 0.16f, 1), Roughness = 0.2f });

    /// <param name="aside">In widths of the board.</param>
    /// <param name="high">Of its height, for a line.</param>
    public static TextView Line(SceneObject board, float aside, float wide, float high)
    {
        var room = new Vector2(board.Scale.X * wide, board.Scale.Y) * 0.94f;
        var text = new TextView { size = room, height = board.Scale.Y * high, colour = Amber, isHeadline = true };
        _ = new SceneObject("line", text) { LocalPosition = board.ToWorld(new(aside, 0, -0.5f)), LocalRotation = board.Rotation };
        return text;
    }

    /// <summary>Lies on a table, to be read by whoever looks down at it.</summary>
    public static TextView Flat(Vector3 place, Quaternion reader)
    {
        var text = new TextView { size = new(4, 0.32f), height = 0.3f, colour = new(1, 0.9f, 0.6f, 1), isHeadline = true };
        _ = new SceneObject("rule", text) { LocalPosition = place, LocalRotation = reader * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2) };
        return text;
    }

    /// <summary>In the order of their places.</summary>
    public static GameLightGroup Bulbs(SceneObject[] places, out SceneObject row)
    {
        var group = new GameLightGroup { activationEventList = [OnStart], defaultPattern = LampsPattern.alternade, timeBetweenStates = 0.7f };
        row = new SceneObject("bulbs", new BaseItem { canBeDestroyedOffCamera = false }, group);
        foreach (var place in places)
        {
            SceneObject on = Shown("lit", Lit), off = Shown("dark", Dark);
            var lamp = new GameLightComponent { meshON = on, meshOFF = off };
            var bulb = row.Add(new SceneObject("bulb", lamp) { LocalPosition = place.Position });
            bulb.Add(on);
            bulb.Add(off);
            group.lamps.Add(lamp);
        }
        return group;
    }

    private static SceneObject Shown(string name, Mesh mesh) => new(name, new MeshView(mesh) { CastsShadow = false });

    private static Mesh Bulb(Material of) => Shapes.Turned(of, 8, (-0.09f, 0.02f), (-0.06f, 0.075f), (0, 0.1f), (0.06f, 0.075f), (0.09f, 0));
}
