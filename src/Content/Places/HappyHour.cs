namespace LastOrders.Content;

/// <summary>Lit only on the evenings that the list on the server names.</summary>
internal static class HappyHour
{
    public static SceneObject Sign(Vector3 at, Quaternion turn)
    {
        var sign = new SceneObject("sign",
            new TextView { Text = "HAPPY HOUR", size = new(6, 1.1f), height = 1, colour = new(4, 0.5f, 1.3f, 1), isHeadline = true });
        var wall = new SceneObject("happy hour",
            new RemoteActivatorComponent { activationEventList = [ItemComponent.ActivationEventType.OnStart], name = "HappyHour", childrenList = [sign] })
        {
            LocalPosition = at, LocalRotation = turn,
        };
        wall.Add(sign);
        return wall;
    }
}
