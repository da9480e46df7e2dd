/*
 * Tries the rules of harm in a small showroom night: which damage a receiver passes on, when a
 * held thing breaks, and how reactions of a guest cost life, replace each other and end. The tests
 * put in or find their subject, let the night run so that it settles, act once or twice and then
 * read the state. Since the clock moves only in night.Run, the lengths of the runs decide which
 * moment of a reaction is looked at.
 */
namespace LastOrders.Tests;

/// <summary>Who is hurt by what, and who isn't.</summary>
public sealed class DamageRuleTests
{
    /// <summary>A target that minds players only, and only from the front: along +z, harder than 5.</summary>
    [Theory]
    [InlineData(Damage.SourceType.Player, 0, 0, 10, true)]
    [InlineData(Damage.SourceType.Player, 3, 0, 10, true)]  // a little aside
    [InlineData(Damage.SourceType.Player, 10, 0, 1, false)] // from the side
    [InlineData(Damage.SourceType.Player, 0, 0, -10, false)]
    [InlineData(Damage.SourceType.Player, 0, 0, 4, false)]  // a touch
    [InlineData(Damage.SourceType.Enemy, 0, 0, 10, false)]
    public void ATargetTakesOnlyWhatItIsMeantFor(Damage.SourceType by, float x, float y, float z, bool counts)
    {
        using var night = Night.InShowroom("Pint");
        var target = new Target();
        // The direction has length 2 on purpose of the fifth case: multiplied straight in, a push
        // of 4 would count as 8 and pass the 5 that is needed, yet it must not count.
        var receiver = new DamageReceiver
        {
            damageVulnerabilities = Damage.SourceType.Player, onlyReceiveFromDirection = true, receivedFromDirection = new(0, 0, 2), impactForDamage = 5,
        };
        // Receiver and target sit on the same object, and what gets through the receiver is read
        // from the target's sum.
        Scenes.Add(new SceneObject("target", target, receiver));
        receiver.TryReceiveDamage(new Damage(new(x, y, z), 7, Damage.DamageType.Hit, by, default, default, Element.None, default));
        // Exactly 7, so a blow handed on twice, which would make 14, fails too.
        Assert.Equal(counts ? 7 : 0, target.taken);
    }

    [Theory]
    [InlineData(0.5, Damage.SourceType.Enemy, false)] // it has only just been taken
    [InlineData(1.5, Damage.SourceType.Enemy, true)]
    [InlineData(1.5, Damage.SourceType.Player, false)] // his own hands
    public void WhatIsHeldBreaksLateAndNeverByItsHolder(double heldFor, Damage.SourceType by, bool breaks)
    {
        using var night = Night.InShowroom("Pint");
        var thing = new BaseItem { isBreakable = true, health = 1 };
        bool isBroken = false;
        thing.Event(ItemComponent.ActivationEventType.OnBreak).Add(_ => isBroken = true);
        Scenes.Add(new SceneObject("vase", thing, new RigidBody(), new GrabbableEntity(), new GrabbableComponent()));
        night.Run(0.2);
        night.Manager.playerBip!.rightEntityGrabber!.StartGrab(thing.Get<GrabbableEntity>()!);
        // The cases at 0.5 and 1.5 lie on either side of the time for which a thing just taken is
        // spared.
        night.Run(heldFor);
        // 5 against a health of 1 would be enough to break it, so only the rules about holding can
        // keep it whole.
        thing.ReceiveDamage(5, by);
        Assert.Equal(breaks, isBroken);
    }

    [Theory]
    [InlineData(0, 100)]
    [InlineData(30, 70)]
    public void AReactionCostsTheLifeThatItSays(int damage, float left)
    {
        using var night = Night.InShowroom("Otis");
        var otis = Scenes.Find<EnemyBip>(inactive: true)!;
        night.Run(0.5);
        otis.PlayReaction(new SimpleReactionData { name = "sneeze", AnimationName = "Idle", AnimationDuration = 1, damage = damage });
        night.Run(0.1);
        // Read 0.1 into an animation of 1, so the cost must fall at the start and not at the end:
        // 100 - 30 leaves 70.
        Assert.Equal(left, otis.life);
    }

    /// <summary>Who gets something over his head while he still coughs goes back to his evening afterwards, and not to his cough.</summary>
    [Fact]
    public void AReactionThatIsCutShortIsOverForGood()
    {
        using var night = Night.InShowroom("Otis");
        var otis = Scenes.Find<EnemyBip>(inactive: true)!;
        night.Run(0.5);
        string before = otis.currentAnimation;
        // The second clip starts at 0.5, while the first still has half its second to go, and is
        // looked at when it has run for 0.5 itself.
        foreach (string clip in (string[])["LoopChoke", "Cover"])
        {
            otis.PlayReaction(new SimpleReactionData { name = clip, AnimationName = clip, AnimationDuration = 1, startCombat = false, combatOnEnd = false });
            night.Run(0.5);
            Assert.Equal(clip, otis.currentAnimation);
        }
        // The second clip started at 0.5 and lasts 1, so it is over at 1.5; the look at 2.0 would
        // find the cough if it had been taken up again.
        night.Run(1);
        Assert.Equal(before, otis.currentAnimation);
    }

    [Fact]
    public void ABlowThatLeadsToAnotherReactionDoesntEndThatOne()
    {
        using var night = Night.InShowroom("Otis");
        var otis = Scenes.Find<EnemyBip>(inactive: true)!;
        night.Run(0.5);
        otis.PlayReaction(new ReactionSequenceCaller
        {
            name = "stench", AnimationName = "LoopChoke", AnimationDuration = 3,
            reactionOnDamage = new SimpleReactionData { name = "sick", AnimationName = "LoopVomit", AnimationDuration = 2 },
        });
        night.Run(0.3);
        var head = otis.controller!.head;
        new Blow(head, head.Object.Position, Vector3.UnitZ * 20, damage: 5).Land();
        // By now 0.5 of the choking's 3 and 0.2 of the sickness's 2 have gone, so neither can have
        // run out by itself.
        night.Run(0.2);
        Assert.True(otis.IsReacting);
        // IsReacting alone would also hold if the choking had simply gone on; the clip tells which
        // of the two is playing.
        Assert.Equal("LoopVomit", otis.currentAnimation);
    }

    /// <summary>
    /// Adds up the damage from whichever overload is called, so a test needn't know which one the
    /// receiver uses.
    /// </summary>
    private sealed class Target : Component, IDamageable
    {
        public int taken;

        public void ReceiveDamage(int val) => taken += val;
        public void ReceiveDamage(Vector3 force, int damage) => taken += damage;
        public void ReceiveDamage(Damage damage) => taken += damage.damageValue;
        public void ReceiveDamage(int damage, EffectInstance modifierData) => taken += damage;
    }
}
