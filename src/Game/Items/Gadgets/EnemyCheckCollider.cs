/*
 * Keeps the megaphone's list of patrons in step with what enters and leaves the cone's trigger;
 * Megaphone goes through that list to frighten them.
 */
namespace LastOrders;

/// <summary>On a megaphone's cone: knows who stands in it.</summary>
public sealed class EnemyCheckCollider : Component
{
    private Megaphone? megaphone;

    protected override void OnCreated() => megaphone = Object.GetAbove<Megaphone>();

    protected override void OnTriggerEnter(Collider other)
    {
        // Several parts of one body can enter, so Contains keeps him in the list once. Who is
        // already reacting isn't added.
        if (megaphone is null || PersonOf(other) is not { IsReacting: false } enemy || megaphone.enemiesInsideMegaphone.Contains(enemy)) return;
        enemy.canReactToMegaphone = true;
        megaphone.enemiesInsideMegaphone.Add(enemy);
    }

    protected override void OnTriggerExit(Collider other)
    {
        // One part leaving isn't enough: he stays listed while an active segment's position is
        // still within the cone's bounds.
        if (PersonOf(other) is not { } enemy || Object.Get<Collider>() is not { } cone
            || enemy.cwRigidBodies.Any(part => part.Object.IsActive && cone.Bounds.Contains(part.Object.Position))) return;
        megaphone?.enemiesInsideMegaphone.Remove(enemy);
    }

    /// <summary>Awake, or half asleep on his stool.</summary>
    private static Bipedal? PersonOf(Collider met) =>
        (met.Object.Get<CWRigidBody>()?.ownerBipedal ?? Bipedal.Behind(met)).OrNull() is { } person and not PlayerBip ? person : null;
}
