using LastOrders.Content;

namespace LastOrders.Rehearsals;

/// <summary>What somebody at this seat could swear to: what must be the same for all who play along, and what must not be for anybody.</summary>
public static class Witness
{
    private const float Farthest = 300, Limb = 6; // units from the middle of the place, and from his own hips

    /// <summary>Name and how it is, one a line, with a tab between; nothing where he plays alone.</summary>
    public static string Facts()
    {
        if (!Conduit.IsRunning || GameManager.instance.OrNull() is not { } night) return "";
        List<(string What, string How)> facts = [("the night", $"{night.GameState}")];
        foreach (var patron in night.currentSceneEnemies.Where(static one => one.Exists()))
            facts.Add(($"{patron.Object.Root.Name} ({patron.id})", patron.life <= 0 ? "beaten" : "well"));
        foreach (var player in night.players.Where(static one => one.Exists() && one.network.Exists()))
            facts.Add(($"player {player.network!.entity}",
                $"{(player.isFallDown ? "out" : "up")}, {In(player.leftTEntityGrabber)}, {In(player.rightEntityGrabber)}"));
        foreach (var thing in Scenes.FindAll<ObjectNetwork>().Where(static one => one is { isPart: false, entity.IsAttached: true }
            && !one.Object.Has<DestroyOnInvisible>())) // rubble goes where nobody looks
            facts.Add(($"{thing.entity}", thing.Object.Get<ISetOff>() is { IsSetOff: true } ? "set off" : "there"));
        return string.Join('\n', facts.Select(static fact => $"{fact.What}\t{fact.How}"));

        // buttons, and what flew out of a barrel, everybody has for himself
        static string In(EntityGrabber? hand) => hand.OrNull()?.GetCurrentGrabbableEntity() is { fixture: GrabbableEntity.Fixture.None } held
            && held.Object.GetAbove<ConduitEntity>() is { } shared ? $"{shared}" : "nothing";
    }

    /// <summary>What can't be so, by name.</summary>
    public static string[] Absurdities() =>
    [
        .. Scenes.FindAll<RigidBody>().Where(static body => !float.IsFinite(body.Object.Position.LengthSquared() + body.Object.Rotation.LengthSquared()
            + body.Velocity.LengthSquared())).Select(static body => $"{body.Object.Root.Name}/{body.Object.Name} is nowhere"),
        .. Scenes.FindAll<RigidBody>().Where(static body => body.Object.Position.Length() > Farthest)
            .Select(static body => $"{body.Object.Root.Name}/{body.Object.Name} has flown away"),
        .. Bipedal.Known.Where(static one => one is { characterIsReady: true, Object.IsActive: true, marionette: not null })
            .SelectMany(static one => one.marionette!.Muscles.Where(muscle => Vector3.Distance(muscle.Body.Object.Position, one.GetRootPosition()) > Limb)
                .Select(muscle => $"{one.Object.Root.Name}'s {muscle.Name} is torn off")),
    ];
}
